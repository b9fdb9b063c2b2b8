import type { FileStorage } from '#chat/sending/uploadFiles.ts';
import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { failure } from '#core/values/serviceResult.ts';
import { groupAddressLifetime, groupMediaBucket } from './directFiles.ts';
import { uploadGroupDmMedia } from './uploadGroupDmMedia.ts';

const { getClient } = serviceBackend;
const noAddress = failure('DM_GROUP_MEDIA_READ_FAILED', 'The recording has no address.');

/** Where what was spoken in a group lies. */
export const groupVoiceStorage: FileStorage = {
  async store({ channelId: groupId, authorId: userId }, file) {
    const stored = await uploadGroupDmMedia(serviceBackend, { groupId, userId }, file);
    return stored.ok ? { ok: true, data: { id: crypto.randomUUID(), storagePath: stored.data } } : stored;
  },
  check: ({ storagePath }) =>
    ask(
      getClient,
      ({ storage }) => storage.from(groupMediaBucket).createSignedUrl(storagePath, groupAddressLifetime),
      noAddress,
      ({ signedUrl }) => signedUrl,
    ),
  async remove({ storagePath }) {
    const answer = await getClient()?.storage.from(groupMediaBucket).remove([storagePath]);
    if (answer?.error) loggingService.logWarn('Pending group recording cleanup failed');
  },
};
