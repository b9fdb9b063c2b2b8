import { createPersonalFiles } from '#core/storage/personalFiles.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { PictureSize } from '../files/measurePicture.ts';
import { hasFilesToUpload, type WorkspaceAttachment, type WorkspaceMessage } from '../history/workspaceMessage.ts';
import type { OutgoingMessage } from './channelOutbox.ts';
import type { FileStorage } from './uploadFiles.ts';

export interface ChosenFile extends PictureSize {
  readonly file: File;
}

/** What hangs on messages that the backend doesn't have yet. */
export const outgoingFiles = kept('outgoingFiles', ({ userId }) => {
  const files = new Map<string, File>();
  const onDevice = createPersonalFiles(userId);
  /** Of those that an earlier page has left, the first is found first: in that order they leave. */
  let lastFound: Promise<unknown> = Promise.resolve();

  async function findAgain(file: WorkspaceAttachment): Promise<WorkspaceAttachment> {
    const content = file.storagePath ? undefined : await onDevice.read(file.id);
    if (!content) return file;
    const found = new File([content], file.alt, { type: file.mimeType });
    files.set(file.id, found);
    return { ...file, url: URL.createObjectURL(found) };
  }
  function remove(id: string): void {
    files.delete(id);
    void onDevice.remove(id);
  }

  return {
    /** Answers the file as its message shows it until it is uploaded. */
    add({ file, width, height }: ChosenFile): WorkspaceAttachment {
      const id = crypto.randomUUID();
      files.set(id, file);
      void onDevice.write(id, file);
      return {
        id,
        type: typeOf(file),
        url: URL.createObjectURL(file),
        publicUrl: null,
        thumbnailUrl: null,
        blurhashPlaceholder: null,
        storagePath: '',
        mimeType: file.type,
        sizeBytes: file.size,
        alt: file.name,
        ...(width && height && { width, height }),
        scanStatus: 'clean',
        uploaded: 0,
      };
    },
    find: (id: string): File | undefined => files.get(id),
    remove,
    /** Gives a message of an earlier page its files back, as far as they are still there. Texts needn't wait. */
    restore(message: OutgoingMessage, then: (message: OutgoingMessage) => void): void {
      if (!hasFilesToUpload(message)) then(message);
      else {
        lastFound = lastFound.then(async () => {
          then({ ...message, attachments: await Promise.all(message.attachments!.map(findAgain)) });
        });
      }
    },
    /** For a message that was taken back. */
    discard({ attachments = [] }: Pick<WorkspaceMessage, 'attachments'>, storage: FileStorage): void {
      for (const file of attachments) {
        remove(file.id);
        if (file.storagePath) storage.remove(file);
      }
    },
  };
});

export type OutgoingFiles = ReturnType<typeof outgoingFiles.make>;

const typeOf = ({ type }: File): WorkspaceAttachment['type'] =>
  type.startsWith('audio/') ? 'audio' : type.startsWith('video/') ? 'video' : 'image';
