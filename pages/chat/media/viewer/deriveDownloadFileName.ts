import type { PreviewImage } from '#ui/media/previewImage.ts';

/** What a saved picture is called: its own name, that of its address, or one made of what kind it is. */
export function deriveDownloadFileName({ alt, mimeType }: Pick<PreviewImage, 'alt' | 'mimeType'>, address: string) {
  const name = alt.trim();
  if (/\.[a-z\d]{2,5}$/i.test(name)) return name;
  const stored = URL.parse(address, location.origin)?.pathname.split('/').at(-1) ?? '';
  const kind = mimeType.split('/')[1]?.replace('jpeg', 'jpg') || 'jpg';
  return (stored.includes('.') && decode(stored)) || `${name || 'image'}.${kind}`;
}

function decode(segment: string): string | undefined {
  try {
    return decodeURIComponent(segment);
  } catch {
    return undefined;
  }
}
