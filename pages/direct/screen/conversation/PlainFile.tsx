import { useContext } from 'react';
import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import { FileAddresses } from '#chat/media/fileAddresses.ts';
import { useDownload } from '#chat/media/useDownload.ts';
import { Button } from '#ui/controls/Button.tsx';

/** A file that is neither seen nor heard here: its name, with which people save it. */
export function PlainFile({ file }: { file: WorkspaceAttachment }) {
  const addresses = useContext(FileAddresses);
  const { download, isDownloading, verb } = useDownload(file, file.url, async () => {
    const answer = await addresses?.createVerifiedAttachmentUrl(file.storagePath);
    return answer?.ok ? answer.data : undefined;
  });
  return (
    <Button icon="paperclip" busy={isDownloading} data-tooltip={verb} onClick={() => void download()}>
      {file.alt}
    </Button>
  );
}
