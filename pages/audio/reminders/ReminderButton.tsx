import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { RadioSession } from '../catalogue/audioRecords.ts';
import { audioPlayerText } from '../player/audioPlayerText.ts';
import { radioReminderStore } from './radioReminderStore.ts';

/** A quarter of an hour before it begins. */
export function ReminderButton({
  broadcast,
}: {
  broadcast: Pick<RadioSession, 'id' | 'title' | 'startsAt' | 'status'>;
}) {
  const { t } = useTranslation('events');
  const { t: tAudio } = audioPlayerText.useTexts();
  const { use } = useShell();
  const isOn = useShellValue(
    shell => shell.use(radioReminderStore),
    all => all.some(({ radioSessionId }) => radioSessionId === broadcast.id),
  );
  async function toggle() {
    const answer = await use(radioReminderStore).toggle(broadcast, !isOn);
    if (!answer.ok) pushFailure(answer.error);
  }
  return (
    <Button
      icon="bell"
      kind={isOn ? 'soft' : 'default'}
      aria-pressed={isOn}
      aria-label={t(isOn ? 'detail.remindOffAria' : 'detail.remindAria', { title: broadcast.title })}
      onClick={toggle}
    >
      {isOn ? tAudio('reminderSet') : t('detail.remindMe')}
    </Button>
  );
}
