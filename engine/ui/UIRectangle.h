#pragma once

#include "engine/async/Event.h"
#include "engine/core/Rect.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

#include <array>
#include <optional>

class Camera;

enum class Axis { Horizontal, Vertical };

// Where an element stands in its parent. The anchors name a part of the parent by fractions (0, 0 is its
// bottom left, 1, 1 its top right); the size is that of this part plus `sizeDelta`. The pivot, a fraction
// of the element itself, stands `anchoredPosition` away from the same fraction of that part. y is up.
//
// The object's transform follows at once: its local position is the way from the parent's pivot to ours.
class UIRectangle : public Component {
public:
    static UIRectangle& On(SceneObject& object); // adds one if there is none

    const glm::vec2& anchorMin() const { return anchorMin_; }
    const glm::vec2& anchorMax() const { return anchorMax_; }
    const glm::vec2& pivot() const { return pivot_; }
    glm::vec2 anchoredPosition() const;
    const glm::vec2& sizeDelta() const { return sizeDelta_; }
    void SetAnchors(const glm::vec2& min, const glm::vec2& max);
    void SetPivot(const glm::vec2& pivot);
    void SetAnchoredPosition(const glm::vec2& position);
    void SetSizeDelta(const glm::vec2& sizeDelta);

    // From the lower left anchor to our lower left corner, and from the upper right one to ours.
    glm::vec2 offsetMin() const;
    glm::vec2 offsetMax() const;
    void SetOffsetMin(const glm::vec2& offset);
    void SetOffsetMax(const glm::vec2& offset);

    const glm::vec2& size() const { return size_; }
    void SetSize(Axis axis, float size); // whatever the anchors are
    void SetSize(const glm::vec2& size);
    Event<> sizeChanged;

    Rect localArea() const { return Rect::FromSize(-pivot_ * size_, size_); } // as seen from the pivot

    // Bottom left, top left, top right, bottom right.
    std::array<glm::vec3, 4> worldCorners() const;

    // Points of the screen are pixels, y up. What they meet depends on the canvas that we belong to: on the
    // screen's own canvas, pixels are the world. Nothing if the line of sight misses our plane.
    std::optional<glm::vec3> ScreenPointToWorld(const glm::vec2& screenPoint) const;
    std::optional<glm::vec2> ScreenPointToLocal(const glm::vec2& screenPoint) const; // from our pivot
    bool ContainsScreenPoint(const glm::vec2& screenPoint) const;
    glm::vec2 screenCenter() const;

    // Fits us into the parent again, for instance after the object got another parent.
    void Refresh();

protected:
    void OnCreated() override;

private:
    Ref<Camera> ViewingCamera() const;

    glm::vec2 anchorMin_ {0.5f};
    glm::vec2 anchorMax_ {0.5f};
    glm::vec2 pivot_ {0.5f};
    glm::vec2 sizeDelta_ {100};
    glm::vec2 size_ {100};
    glm::vec2 anchorPoint_ {0}; // from where the anchored position counts, as seen from the parent's pivot
};
