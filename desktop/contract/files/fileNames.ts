import { isText } from '../exchanges/reader.ts';

/** What no system takes in a file name, and characters that can't be seen. */
export const forbiddenInFilename = /[<>:"/\\|?*\p{Cc}\p{Cf}]/gu;

/** Windows opens a device by such a name, whatever its extension. */
const device = /^(?:con|prn|aux|nul|(?:com|lpt)[1-9¹²³]|conin\$|conout\$)\s*(?:\.|$)/i;

export const isReservedFilename = (name: string): boolean => device.test(name);

export const isPlainFilename = (name: string): boolean =>
  name.length >= 1 &&
  name.length <= 120 &&
  name.search(forbiddenInFilename) < 0 &&
  !/^[ .]|[ .]$/.test(name) &&
  !isReservedFilename(name);

export const isTextExportFilename = (value: unknown): value is string =>
  isText(value) && isPlainFilename(value) && /\.(?:txt|json|log)$/i.test(value);
