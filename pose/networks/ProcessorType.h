#pragma once

// What a neural network runs on. The first two fall back to the processor's cores where a machine has none.
enum class ProcessorType { GPU, NNAPI, CPU };
