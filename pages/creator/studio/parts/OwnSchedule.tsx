import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { beginPlan } from '../../goLive/beginPlan.ts';
import { BroadcasterSchedulePanel } from '../../schedule/BroadcasterSchedulePanel.tsx';

/** All that the person plans to show. Each stream can be begun from here. */
export function OwnSchedule() {
  const shell = useShell();
  return <BroadcasterSchedulePanel userId={shell.userId} isOwn onBegin={item => void beginPlan(shell, item)} />;
}
