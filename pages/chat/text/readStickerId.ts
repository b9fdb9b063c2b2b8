const code = /^\[sticker:([a-z\d-]+)\]$/;

/** The sticker that a message consists of, if it does. */
export const readStickerId = (body: string): string | undefined => code.exec(body)?.[1];

export const writeSticker = (stickerId: string): string => `[sticker:${stickerId}]`;
