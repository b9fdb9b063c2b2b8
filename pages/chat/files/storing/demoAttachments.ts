import type { MessageAttachment } from '../messageAttachment.ts';
import type { AttachmentUploadResult } from '../uploadService.ts';

const capacity = 200;

/** The files of the demo data, for the life of the page. */
export function createDemoAttachments() {
  const stored = new Map<string, MessageAttachment>();

  function change(id: string, changes: Partial<MessageAttachment>): boolean {
    const attachment = stored.get(id);
    if (attachment) stored.set(id, { ...attachment, ...changes });
    return attachment !== undefined;
  }

  return {
    add({ userId, bucket: _, thumbnailStoragePath: __, ...upload }: AttachmentUploadResult): MessageAttachment {
      const attachment: MessageAttachment = {
        ...upload,
        id: `mock-attachment-${crypto.randomUUID()}`,
        messageId: null,
        uploaderId: userId || 'user-me',
        status: 'pending',
        createdAt: new Date().toISOString(),
      };
      stored.set(attachment.id, attachment);
      if (stored.size > capacity) stored.delete(stored.keys().next().value ?? '');
      return attachment;
    },
    passScan: (id: string): boolean => change(id, { scanStatus: 'skipped_development' }),
    attach(messageId: string, ids: readonly string[]): void {
      for (const id of ids) change(id, { messageId, status: 'attached' });
    },
    listForMessages: (messageIds: readonly string[]): MessageAttachment[] =>
      [...stored.values()].filter(
        ({ messageId, status }) => status === 'attached' && messageIds.includes(messageId ?? ''),
      ),
  };
}
