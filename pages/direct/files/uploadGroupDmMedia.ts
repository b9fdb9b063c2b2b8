import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import { uploadOnce } from '#core/backend/uploadOnce.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { groupMediaBucket } from './directFiles.ts';

export const invalidGroupMedia = failure('DM_GROUP_MEDIA_INVALID', 'This file cannot be stored for a group.');
const notStored = failure('DM_GROUP_MEDIA_UPLOAD_FAILED', 'The file could not be stored for the group.');
const types = ['image/jpeg', 'image/png', 'image/webp', 'audio/webm', 'audio/ogg', 'audio/mp4'];
const mostBytes = 5 * 1024 ** 2;

/** Recorders name their codec behind the type. */
const plainType = (type: string): string => type.split(';')[0]!;

export const fitsGroupMedia = ({ type, size }: Pick<File, 'type' | 'size'>): boolean =>
  types.includes(plainType(type)) && size > 0 && size <= mostBytes;

/** Stores a group's photo, or what was spoken there, where only its people can ask for it. Answers its path. */
export async function uploadGroupDmMedia(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  { groupId, userId }: { readonly groupId: string; readonly userId: string },
  file: File,
): Promise<ServiceResult<string>> {
  if (!fitsGroupMedia(file)) return invalidGroupMedia;
  const path = [groupId, userId, crypto.randomUUID()].join('/');
  const stored = await ask(
    getClient,
    ({ storage }) =>
      uploadOnce(
        path,
        storage.from(groupMediaBucket).upload(path, file, { contentType: plainType(file.type), upsert: false }),
      ),
    notStored,
  );
  return stored.ok ? { ok: true, data: path } : stored;
}
