#pragma once

class Label;

// Wraps a text that needs several lines so that they are about equally long, and none has a single word.
// Holds for the present text and size, until `style.maximumWidth` is changed.
void FillLinesEvenly(Label& label);
