// Settings for sanitizer builds, compiled in so that a program started by hand has them too.

// A crash prints its stack; the Java VM takes SIGSEGV over for its own null checks, and reports crashes
// itself. The search for leaks takes some thread-local memory of libraries that are loaded late for what it
// isn't, and crashes; so it doesn't hear of it.
extern "C" const char* __asan_default_options() {
    return "handle_abort=1:detect_stack_use_after_return=0:intercept_tls_get_addr=0";
}

extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }

// Memory that the Java VM, the GL driver and the audio library keep until the process ends.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libjvm.so\nleak:libjli.so\nleak:swrast_dri.so\nleak:libgallium\nleak:libEGL\nleak:libSDL2\n"
           "leak:libdbus\nleak:libfluidsynth\nleak:libinstpatch\nleak:libglib\n";
}
