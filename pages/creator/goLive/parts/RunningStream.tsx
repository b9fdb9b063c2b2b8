import { useState } from 'react';
import { liveScreenShareRegistry } from '#live/broadcast/liveScreenShareRegistry.ts';
import { ownStream } from '#live/broadcast/ownStream.ts';
import { preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { useStreamsOf } from '#live/shares/useStreamsOf.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { goLiveText } from '../goLiveText.ts';

/** One is live once at a time. Says so to whoever still is, also on another computer, and lets them end it. */
export function RunningStream() {
  const { t } = goLiveText.useTexts();
  const { use, userId } = useShell();
  const [running] = useStreamsOf({ broadcaster_user_id: userId }).shares;
  const [isEnding, setEnding] = useState(false);
  if (!running) return null;
  async function end(sessionId: string) {
    setEnding(true);
    const isSentHere = use(ownStream).getSnapshot() === sessionId;
    // Nobody sees or hears them from here on, however long the backend takes.
    await use(preparedBroadcast).leave(sessionId);
    // In a voice channel the others in the room would go on seeing the screen.
    if (isSentHere) await use(voiceSession).service?.stopScreenShare();
    const answer = await use(liveScreenShareRegistry).endLiveShareRegistration(sessionId);
    if (!answer.ok) pushFailure(answer.error);
    setEnding(false);
  }
  return (
    <Notice
      tone="warning"
      icon="live"
      action={{ label: t('conflict.end'), busy: isEnding, onSelect: () => void end(running.id) }}
    >
      {t('conflict.text')}
    </Notice>
  );
}
