/*
 * Shows the switch for being listed by search engines, or a row with a retry button when the
 * preference couldn't be read. A change passes through write, which may stop it before anything is
 * saved, and then through change, which brings the switch up to date and pushes one toast. The
 * switch follows the answer and not the click.
 */
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { searchIndexingPreferenceService } from '../privacy/accountPrivacyService.ts';
import { profilePrivacyService } from '../privacy/profilePrivacyService.ts';

/**
 * It has the shape of a refusal by the server, so change needs no branch of its own for it.
 */
const notPublic = failure('PROFILE_NOT_PUBLIC', 'Search engines may list only profiles that everyone can see.');

/** Open only to profiles that everybody sees. What was chosen before is kept for them. */
export function SearchIndexingPreferenceField({ isPublic }: { isPublic: boolean }) {
  const { t } = useSettingsTranslation();
  const texts = useUiTexts();
  const indexing = useLoaded(isPublic ? 'indexing' : undefined, searchIndexingPreferenceService.read);
  const privacy = useShell().use(profilePrivacyService);

  /** Another device may have closed the profile meanwhile. */
  async function write(isWanted: boolean): Promise<ServiceResult<boolean>> {
    // Only switching on depends on the profile being public. Switching off skips the question and
    // is written at once.
    const own = isWanted ? await privacy.confirmOwn() : undefined;
    if (own && !own.ok) return own;
    // With true wanted and a visibility of "friends", the answer is notPublic and the preference
    // isn't written.
    if (own && own.data.visibility !== 'everyone') return notPublic;
    return searchIndexingPreferenceService.write(isWanted);
  }
  async function change(isWanted: boolean) {
    const answer = await write(isWanted);
    // If true was wanted and false comes back, the switch shows false and the error toast below
    // appears, although the answer is ok.
    if (answer.ok) indexing.update(() => answer.data);
    else indexing.reload();
    const refused = t('privacy.searchEngines.saveFailed');
    if (!answer.ok) pushFailure(answer.error, undefined, refused);
    // The server may have kept what it had.
    else if (answer.data !== isWanted) pushToast(refused, 'error');
    else pushToast(t('toast.privacySaved'), 'success');
  }

  // A failed reading replaces the switch, so nobody flips one whose value isn't known.
  if (useFailure(indexing)) {
    return (
      <SettingRow
        label={t('privacy.searchEngines.label')}
        hint={t('privacy.searchEngines.unavailable')}
        control={<Button onClick={indexing.reload}>{texts.retry}</Button>}
      />
    );
  }
  // The hint is "restricted" for a profile that isn't public, "hint" once the value is there, and
  // "pending" in between.
  return (
    <Switch
      label={t('privacy.searchEngines.label')}
      hint={t(`privacy.searchEngines.${!isPublic ? 'restricted' : indexing.state === 'there' ? 'hint' : 'pending'}`)}
      disabled={indexing.state !== 'there'}
      checked={indexing.state === 'there' && indexing.data}
      onChange={isWanted => void change(isWanted)}
    />
  );
}
