#include "core/ui/ScrollText.h"

ScrollText::ScrollText() { invalidate(Stale::skin); }

void ScrollText::draw()
{
    Text::draw();
    if (!field_) return;
    if (!scroller_) {
        add(scroller_ = make<Scroller>(Component::width(), Component::height()));
        scroller_->content()->add(field_);
    }
    // The text is as high as it needs; the room is what the layout gives.
    const Rect letters = field_->textBounds();
    const double length = letters.bottom() + 8;
    field_->autoSize(engine::AutoSize::none);
    field_->width(Component::width());
    field_->height(length);
    scroller_->resize(Component::width(), Component::height());
    scroller_->contentLength(length);
    if (isInvalid(Stale::text)) scroller_->scrollTo(0);
}
