import type { UiLanguageCode } from '#contract/languages.ts';
import { isUnclear } from '#core/backend/keepRequestId.ts';
import type { ServiceError } from '#core/values/serviceResult.ts';
import { type OwnProductTexts, ownProductsResources } from '#i18n/locales/ownProductsResources.ts';
import { loadLateTexts } from '#i18n/translation/loadLateTexts.ts';
import { explainFailure, socialErrorKey } from '#shell/notices/socialError.ts';

/** What those read who write products: `const { t, locale } = productText.useTexts()`. */
export const productText = await loadLateTexts<OwnProductTexts>('ownProducts', ownProductsResources);

export type ProductTranslator = ReturnType<typeof productText.createTranslator>;

type Refusal = Extract<keyof OwnProductTexts, `refusal.${string}`>;

const codes: Partial<Record<Refusal, readonly string[]>> = {
  'refusal.unclear': ['NETWORK', 'INVALID_RESPONSE'],
  'refusal.old': ['READ_EXPIRED'],
  'refusal.absent': ['NOT_OFFERED', 'NOT_CONFIGURED', 'SERVER_CONTRACT_UNAVAILABLE'],
  'refusal.session': ['AUTH_REQUIRED', 'SESSION_INVALID', 'ACCOUNT_INACTIVE', 'MFA_REQUIRED'],
  'refusal.changed': [
    'VERSION_CONFLICT',
    'REVISION_CONFLICT',
    'REVISION_STATE_CONFLICT',
    'PUBLICATION_CONFLICT',
    'CANONICAL_PRODUCT_CONFLICT',
  ],
  'refusal.slug': ['SLUG_CONFLICT'],
  'refusal.domain': ['BUSINESS_DESTINATION_UNVERIFIED'],
  'refusal.media': ['BUSINESS_PRODUCT_MEDIA_NOT_READY', 'BUSINESS_PRODUCT_MALWARE_REVIEW_REQUIRED'],
  'refusal.offers': ['STRUCTURED_OFFER_REQUIRED'],
  'refusal.conditions': ['LEGAL_COPY_REQUIRED'],
  'refusal.options': ['OPTIONS_INCOMPLETE'],
  'refusal.twice': ['VARIANT_COMBINATION_DUPLICATE'],
  'refusal.file': ['FILE_INVALID'],
  'refusal.expired': ['UPLOAD_EXPIRED'],
  'refusal.quota': ['UPLOAD_QUOTA_EXCEEDED'],
  'refusal.rights': [
    'PERMISSION_DENIED',
    'BUSINESS_PRODUCT_FORBIDDEN',
    'BUSINESS_VERIFICATION_REQUIRED',
    'BUSINESS_PRODUCT_UNAVAILABLE',
  ],
  'refusal.check': [
    'INVALID_PRODUCT_FIELDS',
    'INVALID_PRODUCT_PATCH',
    'INVALID_PRODUCT_PRICE',
    'INVALID_PRODUCT_URL',
    'VALIDATION_ERROR',
    'INVALID_STRUCTURED_PRODUCT',
    'COUNTRY_VARIANT_POLICY_REQUIRED',
    'VARIANT_MEDIA_MAPPING_REQUIRED',
    'VARIANT_PRICE_POLICY_REQUIRED',
  ],
};

const findRefusal = ({ code }: Pick<ServiceError, 'code'>): string | undefined =>
  Object.entries(codes).find(([, those]) => those.includes(code))?.[0];

/** Why something about a product was refused, in words that help to go on. */
export function productEditorErrorText(error: Pick<ServiceError, 'code'>, locale: UiLanguageCode): string {
  return explainOr('refusal.other', findRefusal(error), error, locale);
}

/** What nobody has words for is told in those of the place. */
function explainOr(
  otherwise: keyof OwnProductTexts,
  known: string | undefined,
  error: Pick<ServiceError, 'code'>,
  locale: UiLanguageCode,
): string {
  const key = known ?? (socialErrorKey(error) === 'socialError.temporary' ? otherwise : undefined);
  return key ? productText.createTranslator(locale)(key as 'refusal.check') : explainFailure(error, locale);
}

const uploadTexts: Readonly<Record<string, keyof OwnProductTexts>> = {
  'refusal.absent': 'upload.absent',
  'refusal.old': 'refusal.expired',
  'refusal.unclear': 'upload.unclear',
};

/** The same for its pictures. */
export function explainUploadRefusal(error: Pick<ServiceError, 'code'>, locale: UiLanguageCode): string {
  const known = findRefusal(error);
  return explainOr('upload.unclear', known && (uploadTexts[known] ?? known), error, locale);
}

/** Why a product that somebody is writing couldn't be read again. Nothing was sent, so nothing is in doubt. */
export const explainOldProduct = (error: ServiceError, locale: UiLanguageCode): string =>
  productEditorErrorText(isUnclear({ ok: false, error }) ? { code: 'READ_EXPIRED' } : error, locale);
