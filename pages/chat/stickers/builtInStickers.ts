/** The stickers that everybody has: each a picture with its words. */
export const builtInStickers = {
  celebrate: '🎉',
  focus: '🎯',
  'ship-it': '🚀',
  'great-work': '🏆',
  hello: '👋',
  'break-time': '☕',
} as const;

export type BuiltInSticker = keyof typeof builtInStickers;

export const isBuiltIn = (id: string): id is BuiltInSticker => Object.hasOwn(builtInStickers, id);
