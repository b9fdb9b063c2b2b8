import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { WorkspaceAttachment } from '#chat/history/workspaceMessage.ts';
import { FileAddresses } from '#chat/media/fileAddresses.ts';
import { outgoingFiles } from '#chat/sending/outgoingFiles.ts';
import { UntilBack } from '#core/network/UntilBack.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { VoicePlayer } from '#ui/media/VoicePlayer.tsx';

/** Plays a recording. Its address may end after a minute, and is renewed as often as somebody comes back to it. */
export function VoiceNote({ file }: { file: WorkspaceAttachment }) {
  const { t } = useTranslation('messaging');
  const addresses = useContext(FileAddresses);
  const [url, setUrl] = useState(file.url);
  /** An address that never worked isn't worth more than one other. */
  const isWorthAnother = useRef(true);
  const files = useShell().use(outgoingFiles);
  // Its upload lets go of it, and the address that it has here can't be read again.
  const [content] = useState(() => files.find(file.id));
  async function findAddress(forceRefresh: boolean) {
    const answer = await addresses?.createVerifiedAttachmentUrl(file.storagePath, { forceRefresh });
    // Without a new address its words stand there until the connection is back: the old one stays silent.
    setUrl(answer?.ok ? answer.data : '');
  }
  function renew() {
    if (!isWorthAnother.current) return;
    isWorthAnother.current = false;
    void findAddress(true);
  }
  const findMissing = useEffectEvent(() => void (url || findAddress(false)));
  useEffect(() => findMissing(), []);
  if (!url) {
    return (
      <UntilBack onBack={() => void findAddress(true)}>
        <p className="direct-bubble direct-voice">{t('redesign.voice')}</p>
      </UntilBack>
    );
  }
  return (
    <div className="direct-bubble direct-voice">
      <VoicePlayer
        src={url}
        content={url === file.url ? content : undefined}
        label={t('redesign.playVoice')}
        onReady={() => {
          isWorthAnother.current = true;
        }}
        onError={renew}
      />
    </div>
  );
}
