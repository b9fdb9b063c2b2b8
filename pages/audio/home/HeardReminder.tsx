import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { isEpisode } from '../catalogue/isEpisode.ts';
import { ReminderButton } from '../reminders/ReminderButton.tsx';
import { heardAtHome } from './heardAtHome.ts';

/** Beside the next broadcast, which home knows by its id. */
export function HeardReminder({ id }: { id: string }) {
  const broadcast = useShellValue(
    ({ use }) => use(heardAtHome),
    all => all.find(({ audio }) => audio.id === id)?.audio,
  );
  return broadcast && !isEpisode(broadcast) ? <ReminderButton broadcast={broadcast} /> : null;
}
