const step = 0x8000;

export function encodeBase64(bytes: Uint8Array): string {
  let binary = '';
  for (let start = 0; start < bytes.length; start += step) {
    binary += String.fromCharCode(...bytes.subarray(start, start + step));
  }
  return btoa(binary);
}

/** Databases break the lines of what they encode after so many characters. */
const longestLine = 76;

/** Null for text that is no base64 or holds more bytes than the limit. */
export function decodeBase64(text: string, limit: number): Uint8Array<ArrayBuffer> | null {
  const characters = 4 * Math.ceil(limit / 3);
  if (text.length > characters + Math.ceil(characters / longestLine)) return null;
  try {
    const binary = atob(text);
    if (binary.length > limit) return null;
    const bytes = new Uint8Array(binary.length);
    for (let index = 0; index < bytes.length; index += 1) bytes[index] = binary.charCodeAt(index);
    return bytes;
  } catch {
    return null;
  }
}
