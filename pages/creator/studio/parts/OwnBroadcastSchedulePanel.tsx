import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { BroadcasterSchedulePanel } from '../../schedule/BroadcasterSchedulePanel.tsx';

/** All that the person plans to show. */
export function OwnBroadcastSchedulePanel() {
  return <BroadcasterSchedulePanel userId={useShell().userId} isOwn />;
}
