/** Measures of the phone's profile screens, in layout units. */
export const PROFILE_UI = {
  avatar: {
    picker: { tile: 96, initial: 36, lock: 32 },
    dialog: { tile: 64, initial: 28, lock: 32 },
    current: { tile: 72, initial: 30, lock: 32 },
    switch: { tile: 52, initial: 22, lock: 22 },
  },
  name: { size: 18, line: 24 },
  lockRing: 3,
  add: { border: 2, icon: 40 },
  pencil: 28,
  pin: { cell: 56, digit: { size: 28, line: 32 }, gap: 12 },
} as const;

export type AvatarSize = keyof typeof PROFILE_UI.avatar;
