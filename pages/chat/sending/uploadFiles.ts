import { analyticsService } from '#core/diagnostics/analyticsService.ts';
import { forgetOrigin } from '#core/values/forgetOrigin.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { OpenedChannels } from '../history/channelMessages.ts';
import { isOnItsWay, type WorkspaceAttachment } from '../history/workspaceMessage.ts';
import type { OutgoingMessage } from './channelOutbox.ts';
import type { OutgoingFiles } from './outgoingFiles.ts';

export type StoredFile = Pick<WorkspaceAttachment, 'id' | 'storagePath'>;

export interface UploadWay {
  readonly signal: AbortSignal;
  /** Hears how much of the file has left this computer, from 0 to 1. */
  onProgress(share: number): void;
}

/** Where the files of a conversation lie. */
export interface FileStorage {
  store(message: OutgoingMessage, file: File, way: UploadWay): Promise<ServiceResult<StoredFile>>;
  /** Answers the file's address once it is known to be harmless. */
  check(file: StoredFile): Promise<ServiceResult<string>>;
  /** For a file that no message has. */
  remove(file: StoredFile): void;
}

export interface UploadNeeds {
  readonly messages: Pick<OpenedChannels, 'setLocalAttachments'>;
  readonly files: OutgoingFiles;
  readonly storage: FileStorage;
  /** For the next page, should this one end. */
  remember(message: OutgoingMessage): void;
}

/** How far a file is when it sets out, and while the backend checks it. In percent. */
const progress = { first: 5, ofStored: 92 };

/**
 * Uploads the files of one message, one after the other, and shows there how far they are. Called again it goes on where
 * it ended.
 */
export function createFileUpload({ messages, files, storage, remember }: UploadNeeds) {
  let message: OutgoingMessage;
  const fileAt = (place: number) => message.attachments![place]!;

  function learn(place: number, news: Partial<WorkspaceAttachment>): void {
    message = { ...message, attachments: message.attachments!.with(place, { ...fileAt(place), ...news }) };
    messages.setLocalAttachments(message);
  }

  async function store(place: number, signal: AbortSignal): Promise<ServiceResult> {
    const { id, url } = fileAt(place);
    const file = files.find(id);
    if (!file) return failure('FILE_LOST', 'Only an earlier page had the file.');
    const onProgress = (share: number) => {
      const uploaded = Math.round(progress.first + share * (progress.ofStored - progress.first));
      if (uploaded !== fileAt(place).uploaded) learn(place, { uploaded });
    };
    const answer = await storage.store(message, await forgetOrigin(file), { signal, onProgress });
    if (!answer.ok) return answer;
    if (signal.aborted) {
      storage.remove(answer.data);
      return failure('QUEUE_CANCELED');
    }
    // The picture is at hand: it needn't come back over the line.
    const { id: storedId, storagePath } = answer.data;
    learn(place, { id: storedId, storagePath, thumbnailUrl: url, uploaded: progress.ofStored });
    remember(message);
    files.remove(id);
    return answer;
  }

  async function upload(place: number, signal: AbortSignal): Promise<ServiceResult> {
    const stored = fileAt(place).storagePath ? undefined : await store(place, signal);
    if (stored && !stored.ok) return stored;
    const address = await storage.check(fileAt(place));
    if (!address.ok) return address;
    learn(place, { url: address.data, publicUrl: address.data, uploaded: undefined });
    remember(message);
    return address;
  }

  return async (outgoing: OutgoingMessage, signal: AbortSignal): Promise<ServiceResult<OutgoingMessage>> => {
    message ??= outgoing;
    for (const place of message.attachments?.keys() ?? []) {
      if (!isOnItsWay(fileAt(place))) continue;
      learn(place, { uploaded: fileAt(place).storagePath ? progress.ofStored : progress.first });
      const answer = await upload(place, signal);
      if (!answer.ok) return answer;
      const { type, sizeBytes = 0 } = fileAt(place);
      const sizeBucket = sizeBytes < 1024 ** 2 ? 'under_1mb' : '1mb_plus';
      analyticsService.trackEvent('upload_success', { kind: type, sizeBucket });
    }
    return { ok: true, data: message };
  };
}
