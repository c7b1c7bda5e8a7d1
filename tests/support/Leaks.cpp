// The graphics drivers leak a little when they are unloaded. So that the leak check
// can tell their leaks from ours, they stay loaded and are named here.

extern "C" int dlclose(void*)
{
    return 0;
}

extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libLLVM\nleak:libEGL\nleak:libGLX\nleak:_dri.so\nleak:libgallium\nleak:libnvidia\n";
}
