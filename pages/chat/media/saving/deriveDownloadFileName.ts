import type { PreviewImage } from '#ui/media/previewImage.ts';

type NamedFile = Pick<PreviewImage, 'alt' | 'mimeType'>;

/** What a saved picture is called: its own name, that of its address, or one made of what kind it is. */
export const deriveDownloadFileName = (file: NamedFile, address: string): string =>
  // Films of this format have two endings, and the host saves only the usual one.
  findName(file, address).replace(/\.m4v$/i, '.mp4');

function findName({ alt, mimeType }: NamedFile, address: string): string {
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
