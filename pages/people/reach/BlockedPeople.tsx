/*
 * Lists whom the signed-in person has blocked, each with a button that lifts the block, and ends
 * with a way to the notification settings. The rows come from what the service holds now, while a
 * refresh from the server runs beside them. How that refresh stands decides only about the empty
 * hint and the failure notice, so people already known are listed even when it fails.
 */
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenFailed } from '#shell/notices/WhenFailed.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { toStranger } from '../records/toStranger.ts';
import { unblockUser } from '../relations/blocking.ts';
import { userBlockingService } from '../relations/userBlockingService.ts';
import { PersonRow } from '../search/PersonRow.tsx';

/** Whoever is blocked is found nowhere else: this is the way back. */
export function BlockedPeople() {
  const { t, locale } = useSettingsTranslation();
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const service = shell.use(userBlockingService);
  // The value itself isn't needed. Subscribing draws the list again when the blocked ids change,
  // which the plain call to listBlockedUsers below wouldn't do.
  useStoreValue(service.blockedUserIds);
  // The method is handed over without its object, so it has to work without "this".
  const reading = useLoaded(shell.userId, service.refreshRemoteBlocks);
  // An empty list alone proves nothing: until the reading is there, neither of the two hints below
  // is shown.
  const people = service.listBlockedUsers();
  return (
    <section id="privacy-blocking">
      <h3>{t('privacy.blockedUsers.title')}</h3>
      {people.length > 0 && <p>{t('privacy.blockedListHint')}</p>}
      {people.length === 0 && reading.state === 'there' && <p>{t('privacy.blockListClear.hint')}</p>}
      <WhenFailed loaded={reading} />
      <ul className="people-rows">
        {people.map(person => (
          <PersonRow
            key={person.userId}
            person={person}
            detail={t('privacy.blockedSuffix', {
              when: dateTimeService.formatRelativeTime(person.blockedAt, { locale }),
            })}
          >
            <Button size="s" onClick={() => unblockUser(shell, toStranger(person.userId, person))}>
              {tCommon('action.unblock')}
            </Button>
          </PersonRow>
        ))}
      </ul>
      <SettingRow
        label={t('privacy.mutedScopes.title')}
        hint={t('privacy.mutedScopesHint')}
        control={
          <Button onClick={() => shell.overlays.openSettings('Notifications')}>{t('privacy.mutedScopesManage')}</Button>
        }
      />
    </section>
  );
}
