import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { groupMediaBucket } from '../files/directFiles.ts';

const invalid = failure('DM_GROUP_MEDIA_INVALID', 'This file cannot be stored for a group.');
const notStored = failure('DM_GROUP_MEDIA_UPLOAD_FAILED', 'The file could not be stored for the group.');
const types = ['image/jpeg', 'image/png', 'image/webp'];
const mostBytes = 5 * 1024 ** 2;

/** Stores a photo where only the people of the group can see it, and answers its path. */
export async function uploadGroupPhoto(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  { groupId, userId }: { readonly groupId: string; readonly userId: string },
  photo: File,
): Promise<ServiceResult<string>> {
  if (!types.includes(photo.type) || !photo.size || photo.size > mostBytes) return invalid;
  const path = [groupId, userId, crypto.randomUUID()].join('/');
  const stored = await ask(
    getClient,
    ({ storage }) => storage.from(groupMediaBucket).upload(path, photo, { contentType: photo.type, upsert: false }),
    notStored,
  );
  return stored.ok ? { ok: true, data: path } : stored;
}
