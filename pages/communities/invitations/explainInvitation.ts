import type { UiLanguageCode } from '#contract/languages.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { explainFailure } from '#shell/notices/socialError.ts';

/** Why an invitation can't be shown. Secret communities have words of their own, but for one code these speak of founding. */
export const explainInvitation = (error: ServiceError, locale: UiLanguageCode): string =>
  explainFailure(
    error,
    locale,
    true,
    error.code === 'COMMUNITY_ACCOUNT_ELIGIBILITY_REQUIRED' ? undefined : 'secretEmail',
  );
