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

/// The leak check guesses where libraries that are loaded later keep their threads' data. Now and then the guess is
/// wrong, and a test that has passed ends with an error.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}
