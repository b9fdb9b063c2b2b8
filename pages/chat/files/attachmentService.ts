import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { MessageAttachment } from './messageAttachment.ts';
import type { AttachmentUploadResult } from './uploadService.ts';

export type PassedScan = 'clean' | 'skipped_development';

export interface AttachmentService {
  createPendingAttachmentMetadata(input: {
    readonly upload: AttachmentUploadResult;
  }): Promise<ServiceResult<MessageAttachment>>;
  completePendingAttachmentSafetyCheck(attachmentId: string): Promise<ServiceResult<PassedScan>>;
  /** An address that works for an hour. `forceRefresh` after one has failed. */
  createVerifiedAttachmentUrl(
    storagePath: string,
    options?: { readonly forceRefresh?: boolean },
  ): Promise<ServiceResult<string>>;
  /**
   * The files of at most 100 messages, as far as they passed their scan. Forty get an address;
   * for each further one ask `createVerifiedAttachmentUrl` when it is about to be seen.
   */
  listForMessages(messageIds: readonly string[]): Promise<ServiceResult<readonly MessageAttachment[]>>;
  /** Null forgets all addresses, another person's id those of the one before. */
  resetSignedUrlCache(userId: string | null): void;
  /** Demo data only: there no backend ties files to messages. */
  attachMockToMessage(messageId: string, attachmentIds: readonly string[]): void;
}

export declare const attachmentService: AttachmentService;
