import type { ServiceError } from '#core/values/serviceResult.ts';
import { RegionalAgeVerificationAction } from '#shell/notices/RegionalAgeVerificationAction.tsx';
import { socialErrorKey } from '#shell/notices/socialError.ts';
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
export function StartRefusal({ error }: { error: ServiceError }) {
  const { t } = goLiveText.useTexts();
  if (socialErrorKey(error) === 'socialError.regional') return <RegionalAgeVerificationAction />;
  const code = known.find(one => one === error.code) ?? 'GO_LIVE_FAILED';
  return (
    <Notice tone="danger" icon="warning">
      {t(`refusal.${code}`)}
    </Notice>
  );
}
