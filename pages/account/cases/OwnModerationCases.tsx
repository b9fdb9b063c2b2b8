import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useLatestNews } from '#notifications/inbox/useLatestNews.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { moderationCases } from './moderationCases.ts';

const loadDialog = async () => (await import('./AppealDialog.tsx')).AppealDialog;

/** Decisions about what the person wrote, each of which they can object to once. Most people have none. */
export function OwnModerationCases() {
  const { t } = useSettingsTranslation();
  const { userId, dialogs } = useShell();
  const cases = useLoaded(userId, moderationCases.list);
  const answer = useLatestNews(({ localCopy }) => localCopy?.kind === 'moderationAppeal');
  useReloadAfter(answer, cases.reload);
  if (cases.state !== 'there' || !cases.data.length) return null;
  return (
    <section id="legal-cases">
      <h3>{t('cases.title')}</h3>
      <p>{t('cases.hint')}</p>
      {cases.data.map(({ id, date, appealStatus }) => (
        <SettingRow
          key={id}
          label={dateTimeService.formatEventDay(date)}
          hint={t(`cases.appeal.${appealStatus}`)}
          control={
            appealStatus === 'none' && (
              // An appeal may stand on record although its answer got lost.
              <Button onClick={() => dialogs.open(loadDialog, { caseId: id, onSettled: cases.reload })}>
                {t('cases.object')}
              </Button>
            )
          }
        />
      ))}
    </section>
  );
}
