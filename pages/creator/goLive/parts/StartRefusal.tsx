import type { ServiceError } from '#core/values/serviceResult.ts';
import { RegionalAgeVerificationAction } from '#shell/notices/RegionalAgeVerificationAction.tsx';
import { explainFailure, socialErrorKey } from '#shell/notices/socialError.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { goLiveText } from '../goLiveText.ts';

const known = [
  'GO_LIVE_CHECK_FAILED',
  'GO_LIVE_SCREEN_LOST',
  'PUBLISHER_BROADCAST_NOT_ALLOWED',
  'LIVE_FORBIDDEN',
  'LIVE_CATEGORY_TIER_REQUIRED',
  'LIVE_SHARE_CONFLICT',
  'LIVE_CHANNEL_INVALID',
  'LIVE_NOT_FOUND',
] as const;

/** Why somebody isn't live, and what helps. */
export function StartRefusal({ error: { code } }: { error: ServiceError }) {
  const { t, locale } = goLiveText.useTexts();
  if (socialErrorKey(code) === 'socialError.regional') return <RegionalAgeVerificationAction />;
  const reason = known.find(one => one === code);
  // Whoever is asked to wait has a connection.
  const otherwise = code === 'RATE_LIMITED' ? undefined : t('refusal.GO_LIVE_FAILED');
  return (
    <Notice tone="danger" icon="warning">
      {reason ? t(`refusal.${reason}`) : explainFailure(code, locale, true, undefined, otherwise)}
    </Notice>
  );
}
