import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { RecentReactions } from '#voice/signals/RecentReactions.tsx';
import { meetingSession } from '../../session/meetingSession.ts';

/** What somebody in the meeting answers without a word. */
export function MeetingReactionOverlay({ identity }: { identity: string }) {
  const all = useShellValue(
    shell => shell.use(meetingSession),
    session => session.reactions,
  );
  return <RecentReactions identity={identity} all={all} />;
}
