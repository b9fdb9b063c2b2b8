import { offerDownload } from '#core/download/offerDownload.ts';

/** Saves a picture as a file. False when it couldn't be fetched. */
export async function downloadImage(address: string, fileName: string): Promise<boolean> {
  try {
    const reply = await fetch(address, { mode: 'cors', credentials: 'omit' });
    if (!reply.ok) return false;
    const content = await reply.blob();
    return offerDownload(fileName, content, content.type);
  } catch {
    return false;
  }
}
