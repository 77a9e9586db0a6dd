#include "platform/scene/Task.h"

const Task::Wait& Task::Resume() {
    while (true) {
        // Tasks can form a chain in which each waits for the next. Only the last one, `innermost`, can run; `outer`
        // waits for it.
        Handle outer, innermost = handle;
        while (innermost.promise().inner) outer = std::exchange(innermost, innermost.promise().inner);

        innermost.promise().hasStarted = true;
        innermost.resume();
        if (innermost.done()) {
            if (!outer) {  // the outermost task is done
                if (auto error = std::exchange(innermost.promise().error, nullptr))
                    std::rethrow_exception(error);
                return innermost.promise().wait;  // has no meaning now; callers check IsDone()
            }
            outer.promise().inner = {};  // TaskAwaiter::await_resume rethrows what the inner task threw
            continue;
        }
        // If the coroutine has stopped to wait for a new task, the next round starts that task at once.
        Handle newInner = innermost.promise().inner;
        if (!newInner || newInner.promise().hasStarted) return innermost.promise().wait;
    }
}
