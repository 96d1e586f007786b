#pragma once // not used by the application yet

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class Label;
class UIImage;

// A song and how well it was played. Whoever shows it fills it in.
class MusicGameSummaryViewSection : public Component {
public:
    // Set by the template
    Ref<Label> musicName;
    Ref<Label> artist;
    Ref<Label> grade;
    Ref<Label> score;
    Ref<Label> combo;
    Ref<UIImage> musicJacket;
};
