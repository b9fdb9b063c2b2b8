import type { ChannelStorage, FileOwner } from '#chat/sending/channelStorage.ts';
import type { StoredFile } from '#chat/sending/uploadFiles.ts';
import { forgetOrigin } from '#core/values/forgetOrigin.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';

/**
 * Stores the pictures of a message one after the other, and answers their ids. Where one is refused, those before it don't
 * stay behind. What didn't pass its check does: there those who look into it find it.
 */
export async function storePictures(
  storage: ChannelStorage,
  owner: FileOwner,
  files: readonly File[],
): Promise<ServiceResult<readonly string[]>> {
  const passed: StoredFile[] = [];
  async function store(file: File): Promise<ServiceResult<StoredFile>> {
    const stored = await storage.store(owner, await forgetOrigin(file));
    if (!stored.ok) return stored;
    const address = await storage.check(stored.data);
    return address.ok ? stored : address;
  }
  for (const file of files) {
    const picture = await store(file);
    if (!picture.ok) {
      for (const earlier of passed) storage.remove(earlier);
      return picture;
    }
    passed.push(picture.data);
  }
  return { ok: true, data: passed.map(({ id }) => id) };
}
