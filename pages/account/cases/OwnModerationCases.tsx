import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';
import { useLatestNews } from '#notifications/inbox/useLatestNews.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { WhenFailed } from '#shell/notices/WhenFailed.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { type ModerationCase, moderationCases } from './moderationCases.ts';

const loadDialog = async () => (await import('./AppealDialog.tsx')).AppealDialog;

const isAboutCase = ({ localCopy }: NotificationItem) =>
  localCopy?.kind === 'moderationAppeal' ||
  localCopy?.kind === 'hiddenText' ||
  (localCopy?.kind === 'membership' && ['banned', 'unbanned', 'timedOut', 'timeoutLifted'].includes(localCopy.event));

/** In milliseconds. */
const pause = 30_000;

/** For those who come from the news of one. */
const bringIntoView = (section: HTMLElement | null) => section?.scrollIntoView({ block: 'start' });

/** Decisions about the person and what they wrote, each of which they can object to once. Most people have none. */
export function OwnModerationCases() {
  const { t } = useSettingsTranslation();
  const { userId, dialogs } = useShell();
  const isSought = useShellValue(
    shell => shell.overlays,
    ({ settingsFocus }) => settingsFocus === 'legal-cases',
  );
  const cases = useLoaded(userId, moderationCases.list);
  const { reload } = cases;
  useReloadAfter(useLatestNews(isAboutCase), reload);
  // A time-out ends without news. Then nothing of it is left to object to.
  const isTimedOut =
    cases.state === 'there' &&
    cases.data.some(({ decided, appealStatus }) => decided?.action === 'timeout' && appealStatus === 'none');
  useLookRegularly(reload, isTimedOut ? pause : undefined);
  const nameCase = (date: string, decided: ModerationCase['decided']) =>
    decided ? t(`cases.action.${decided.action}`, { place: decided.place }) : dateTimeService.formatEventDay(date);
  if (cases.state !== 'there') return <WhenFailed loaded={cases} />;
  if (!cases.data.length) return null;
  return (
    <section id="legal-cases" ref={isSought ? bringIntoView : undefined}>
      <h3>{t('cases.title')}</h3>
      <p>{t('cases.hint')}</p>
      {cases.data.map(({ id, date, appealStatus, decided }) => (
        <SettingRow
          key={id}
          label={nameCase(date, decided)}
          hint={
            <>
              {decided && <Decided date={date} {...decided} />}
              {t(`cases.appeal.${appealStatus}`)}
            </>
          }
          control={
            appealStatus === 'none' && (
              // An appeal may stand on record although its answer got lost.
              <Button
                onClick={() => {
                  const about = [nameCase(date, decided), decided?.text].filter(Boolean).join(' · ');
                  dialogs.open(loadDialog, { caseId: id, about, onSettled: reload });
                }}
              >
                {t('cases.object')}
              </Button>
            )
          }
        />
      ))}
    </section>
  );
}

/** What was decided, and why. */
function Decided({ text, reason, date }: NonNullable<ModerationCase['decided']> & { date: string }) {
  return (
    <>
      {text && (
        <>
          <q dir="auto">{text}</q>
          <br />
        </>
      )}
      {[reason, dateTimeService.formatEventDay(date)].filter(Boolean).join(' · ')}
      <br />
    </>
  );
}
