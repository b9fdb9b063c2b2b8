/*
 * Shows one switch for being listed by search engines, reads its value only for a public profile,
 * and after a change shows what the server answered.
 */
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { Switch } from '#ui/choices/Switch.tsx';
import { searchIndexing } from '../privacy/accountPrivacyService.ts';
import { useReport } from './useReport.ts';

/** Open only to profiles that everybody sees. What was chosen before is kept for them. */
export function SearchEngines({ isPublic }: { isPublic: boolean }) {
  const { t } = useSettingsTranslation();
  const indexing = useLoaded(isPublic ? 'indexing' : undefined, searchIndexing.read);
  const report = useReport();

  async function change(isWanted: boolean) {
    const isListed = await report(searchIndexing.write(isWanted), 'toast.privacySaved');
    // False is a proper answer, so only undefined counts as a refusal. The stored value is then
    // read again.
    if (isListed === undefined) indexing.reload();
    else indexing.update(() => isListed);
  }

  // A profile that isn't public comes first, so its owner reads about the restriction and not
  // about a failed reading.
  const hint = !isPublic ? 'restricted' : indexing.state === 'failed' ? 'unavailable' : 'hint';
  return (
    <Switch
      label={t('privacy.searchEngines.label')}
      hint={t(`privacy.searchEngines.${hint}`)}
      disabled={indexing.state !== 'there'}
      checked={indexing.state === 'there' && indexing.data}
      onChange={isWanted => void change(isWanted)}
    />
  );
}
