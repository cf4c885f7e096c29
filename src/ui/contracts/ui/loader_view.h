#pragma once

namespace Vandrel::Ui {

// What turns while something is awaited: `use UI/Spinner`. It comes only after 0.4 s, so that nothing flashes up for what is
// quickly there.
class LoaderView {
public:
    virtual ~LoaderView() = default;
    virtual void Begin() = 0;
    virtual void End() = 0;  // one for each Begin; the last one takes it away
};

}  // namespace Vandrel::Ui
