import { useContext, useEffect, useState } from 'react';
import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import { FileAddresses } from '#chat/media/fileAddresses.ts';
import { outgoingFiles } from '#chat/sending/outgoingFiles.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { VoicePlayer } from '#ui/media/VoicePlayer.tsx';

/** Plays a recording. Its address stays until it fails: a new one would begin at the start. */
export function VoiceNote({ file }: { file: WorkspaceAttachment }) {
  const { t } = useTranslation('messaging');
  const addresses = useContext(FileAddresses);
  const [url, setUrl] = useState(file.url);
  const [tries, setTries] = useState(0);
  const files = useShell().use(outgoingFiles);
  // Its upload lets go of it, and the address that it has here can't be read again.
  const [content] = useState(() => files.find(file.id));
  const isMissing = !url || tries > 0;
  useEffect(() => {
    if (!isMissing || tries > 1) return;
    let isOver = false;
    void addresses?.createVerifiedAttachmentUrl(file.storagePath, { forceRefresh: tries > 0 }).then(answer => {
      if (!isOver && answer.ok) setUrl(answer.data);
    });
    return () => {
      isOver = true;
    };
  }, [addresses, file.storagePath, isMissing, tries]);
  if (!url) return <p className="direct-bubble direct-voice">{t('redesign.voice')}</p>;
  return (
    <div className="direct-bubble direct-voice">
      <VoicePlayer
        src={url}
        content={url === file.url ? content : undefined}
        label={t('redesign.playVoice')}
        onError={() => setTries(count => count + 1)}
      />
    </div>
  );
}
