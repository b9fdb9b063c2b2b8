import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';

/** Where people come across a creator who isn't live. The service's operators switch it on. */
export function OfflineDiscoveryHint() {
  const { t, locale } = useTranslation('publisher');
  const { t: tWindow } = useTranslation('navigation');
  const isOn = useStoreValue(featureFlagService, () => featureFlagService.isEnabled('live_clips'));
  if (!isOn) return null;
  const surfaces = new Intl.ListFormat(getUiLanguageTag(locale), { type: 'conjunction' }).format([
    tWindow('nav.clips.label'),
    tWindow('nav.communities.label'),
    t('offline.related'),
    t('offline.upcoming'),
    t('offline.posts'),
  ]);
  return <p role="status">{t('offline.surfaces', { surfaces })}</p>;
}
