#include "core/ui/controls/ScrollText.h"

void ScrollText::draw()
{
    Text::draw();
    if (!scroller_) {
        add(scroller_ = make<Scroller>(Component::width(), Component::height()));
        scroller_->content()->add(field_);
    }
    // The text is as high as it needs; the room is what the layout gives.
    const double length = field_->textBounds().bottom() + 8;
    field_->height(length);
    scroller_->resize(Component::width(), Component::height());
    scroller_->contentLength(length);
    if (isInvalid(Stale::text)) scroller_->scrollTo(0);
}
