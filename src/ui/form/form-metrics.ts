/** Measures of the phone forms, in layout units; tracking is a share of the font size. */
export const FORM = {
  inputMin: 48,
  topBar: 60,
  segment: 40,
  /** Width below which the name of a language would break: segments go on in another line. */
  segmentMin: 72,
  checkbox: 20,
  otp: { w: 48, h: 56 },
  meterBar: 8,
  journey: 36,
  avatar: 40,
  dialWidth: 124,
  swatch: 52,
  swatchGap: 3,
  swatchRing: 5,
  preview: 72,
  previewInitial: 28,
  switch: { w: 48, h: 26, knob: 18, knobRadius: 3 },
  switchRow: 56,
  markTile: 56,
  passkeyArt: { tile: 56, tileGap: 6, radius: 14, alpha: 0.35 },
  /** Between the parts of a track. */
  grout: 2,
  h1: {
    en: { size: 28, line: 34, tracking: -0.01 },
    ar: { size: 26, line: 40, tracking: 0 },
  },
  button: { en: { size: 16, line: 20 }, ar: { size: 16, line: 24 } },
  bannerLine: 20,
  wordmark: { size: 20, tracking: -0.02 },
  ring: 1,
} as const;
