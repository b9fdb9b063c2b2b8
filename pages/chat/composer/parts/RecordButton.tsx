import { useEffect, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { VoiceRules } from '../messageComposerProps.ts';
import { messageDraftService } from '../messageDraftService.ts';
import { useVoiceRecorder } from './useVoiceRecorder.ts';

interface RecordButtonProps {
  rules: VoiceRules | undefined;
  getConstraints(): MediaTrackConstraints;
  onRecorded(file: File): void;
}

/** Records a voice message. It is added like any other file: the person hears it before they send it. */
export function RecordButton({ rules, getConstraints, onRecorded }: RecordButtonProps) {
  const { t } = useTranslation('messaging');
  const drafts = useShell().use(messageDraftService);
  const { startedAt, isSupported, toggle } = useVoiceRecorder({
    getConstraints,
    longest: rules?.longest,
    onRecorded,
    untilStored: drafts.untilSpokenIsStored,
    onFailed() {
      if (rules) pushToast(rules.microphoneError);
      else pushToast(t('composer.noMicrophone'), 'error');
    },
  });
  const isSpeaking = startedAt !== undefined;
  useEffect(() => (isSpeaking ? drafts.beginSpeaking() : undefined), [drafts, isSpeaking]);
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    if (startedAt === undefined) return;
    const clock = setInterval(() => setNow(Date.now()), 250);
    return () => clearInterval(clock);
  }, [startedAt]);
  if (!isSupported) return null;
  const seconds = startedAt === undefined ? 0 : Math.max(0, Math.floor((now - startedAt) / 1_000));
  return (
    <>
      {startedAt !== undefined && (
        <time className="chat-recording">
          {Math.floor(seconds / 60)}:{String(seconds % 60).padStart(2, '0')}
        </time>
      )}
      <IconButton
        icon={startedAt === undefined ? 'microphone' : 'pause'}
        label={rules?.[startedAt === undefined ? 'record' : 'stop'] ?? t('redesign.recordVoice')}
        pressed={startedAt !== undefined}
        onClick={toggle}
      />
    </>
  );
}
