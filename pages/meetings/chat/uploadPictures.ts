import type { AttachmentService } from '#chat/files/attachmentService.ts';
import type { UploadService } from '#chat/files/uploadService.ts';
import { forgetOrigin } from '#core/values/forgetOrigin.ts';
import type { ServiceFailure, ServiceResult } from '#core/values/serviceResult.ts';
import type { MeetingChatPlace } from './meetingChatService.ts';

interface Needs {
  readonly uploads: UploadService;
  readonly attachments: Pick<
    AttachmentService,
    'createPendingAttachmentMetadata' | 'completePendingAttachmentSafetyCheck'
  >;
}

/** Stores the pictures of a message one after the other, and answers their ids. Where one can't be stored, none stays behind. */
export async function uploadPictures(
  { uploads, attachments }: Needs,
  { communityId, channelId }: Pick<MeetingChatPlace, 'communityId' | 'channelId'>,
  files: readonly File[],
): Promise<ServiceResult<readonly string[]>> {
  const paths: string[] = [];
  const ids: string[] = [];
  async function takeBack(refusal: ServiceFailure) {
    await Promise.all(paths.map(uploads.removePending));
    return refusal;
  }
  for (const file of files) {
    const upload = await uploads.uploadImageAttachment({ communityId, channelId, file: await forgetOrigin(file) });
    if (!upload.ok) return takeBack(upload);
    paths.push(upload.data.storagePath);
    const row = await attachments.createPendingAttachmentMetadata({ upload: upload.data });
    if (!row.ok) return takeBack(row);
    const check = await attachments.completePendingAttachmentSafetyCheck(row.data.id);
    // What didn't pass stays where those who look into it find it.
    if (!check.ok) return check;
    ids.push(row.data.id);
  }
  return { ok: true, data: ids };
}
