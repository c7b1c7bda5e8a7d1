// Runs a program with a content network of its own:
//
//     contentserver FOLDER PROGRAM [ARGUMENTS...]
//
// serves the folder on this machine for as long as the program runs, tells the game in it
// where to download from, where to sign in and which level lists there are ("remote_values.json"
// in the folder), and ends with the program's status. Accounts are kept beside the folder.

#include "contentserver/ContentServer.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

int main(int count, char** arguments)
{
    if (count < 3) {
        std::fprintf(stderr, "contentserver FOLDER PROGRAM [ARGUMENTS...]\n");
        return 2;
    }
    const std::filesystem::path folder = std::filesystem::weakly_canonical(arguments[1]);
    const contentserver::ContentServer server(folder, folder.parent_path() / "accounts.json");
    setenv("VISTORO_REMOTE_VALUES", server.RemoteValues().c_str(), 1);
    setenv("VISTORO_IDENTITY_URL", server.Address().c_str(), 1);

    const pid_t program = fork();
    if (program == 0) {
        prctl(PR_SET_PDEATHSIG, SIGTERM); // whoever stops the server means both
        execvp(arguments[2], arguments + 2);
        std::perror(arguments[2]);
        _exit(127);
    }
    int status = 0;
    while (waitpid(program, &status, 0) < 0 && errno == EINTR) { }
    return WIFEXITED(status) ? WEXITSTATUS(status) : 1;
}
