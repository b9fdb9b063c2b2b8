import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import type { TranscriptionSegment } from '#voice/session/roomMessages.ts';
import { meetingSession } from '../../session/meetingSession.ts';

/** Who said what. Words that may still change are paler. */
export function CaptionLine({ line: { speakerIdentity, speakerName, text, isFinal } }: { line: TranscriptionSegment }) {
  const name = useShellValue(
    shell => shell.use(meetingSession),
    ({ participants }) => participants.find(({ identity }) => identity === speakerIdentity)?.displayName,
  );
  return (
    <p dir="auto" data-interim={!isFinal || undefined}>
      <strong>{name ?? speakerName}</strong> {text}
    </p>
  );
}
