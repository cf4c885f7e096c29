/*
 * Makes the recipes that streams begin with. Building one sends nothing; each Run() does the work
 * anew for the link it is given, and the link itself drops what comes after its end, so Complete()
 * can be called here without asking first.
 */
#include "running.h"

namespace Vandrel::Erased {

RecipePtr Create(Function start) {
    return MakeRecipe([start](const SinkPtr& out) { start.call(start.held.get(), &out, nullptr); });
}

RecipePtr Defer(Function make) {
    return MakeRecipe([make](const SinkPtr& out) {
        RecipePtr source;
        make.call(make.held.get(), nullptr, &source);
        Run(source, out);
    });
}

RecipePtr Start(Function run) {
    return MakeRecipe([run](const SinkPtr& out) {
        run.call(run.held.get(), nullptr, out.get());
        out->Complete();
    });
}

RecipePtr Return(Kept item) {
    return MakeRecipe([item](const SinkPtr& out) {
        // Held locally because a handler may drop the recipe, and with it this lambda's own item.
        const Kept held = item;
        out->Next(held.get());
        out->Complete();
    });
}

RecipePtr Empty() {
    return MakeRecipe([](const SinkPtr& out) { out->Complete(); });
}

RecipePtr Never() {
    // The scope holds the chain, since no source does: what waits for its end hears of it.
    return MakeRecipe([](const SinkPtr& out) { out->scope->AtEnd([out] {}); });
}

RecipePtr Throw(std::exception_ptr error) {
    return MakeRecipe([error](const SinkPtr& out) { out->Fail(error); });
}

}  // namespace Vandrel::Erased
