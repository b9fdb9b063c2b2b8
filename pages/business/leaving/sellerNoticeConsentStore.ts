import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { isUuid } from '#core/values/isUuid.ts';

/** Somebody doesn't want to be told again that they leave for this domain of this business. */
export interface SellerConsent {
  /** Who. */
  readonly subjectId: string;
  readonly organizationId: string;
  readonly domain: string;
  /** Whoever has the domain may change: then it counts no longer. */
  readonly domainRevision: string;
}

const storageKey = 'zuvan.business.seller-notice-consent.v1';
const mostRecords = 100;
const longestList = 100_000;
const names = ['subjectId', 'organizationId', 'domain', 'domainRevision'] as const;

/** Kept on this device. All of them answer whether it is so afterwards. */
export const sellerNoticeConsentStore = {
  has: (consent: SellerConsent): boolean => isConsent(consent) && read().some(isSame(consent)),

  remember: (consent: SellerConsent): boolean =>
    isConsent(consent) &&
    write([...without(consent), consent].slice(-mostRecords)) &&
    sellerNoticeConsentStore.has(consent),

  forget: (consent: SellerConsent): boolean =>
    !sellerNoticeConsentStore.has(consent) || (write(without(consent)) && !sellerNoticeConsentStore.has(consent)),
};

const isSame = (one: SellerConsent) => (other: SellerConsent) => names.every(name => one[name] === other[name]);
const without = (consent: SellerConsent) => read().filter(other => !isSame(consent)(other));
const write = (records: readonly SellerConsent[]) =>
  localPageStorage.writeJson(storageKey, { schemaVersion: 1, records: records.map(keepNames) });
const keepNames = (consent: SellerConsent) => Object.fromEntries(names.map(name => [name, consent[name]]));

function read(): readonly SellerConsent[] {
  if ((localPageStorage.read(storageKey)?.length ?? 0) > longestList) return [];
  const stored = localPageStorage.readJson(storageKey);
  if (!isRecord(stored) || stored.schemaVersion !== 1 || !Array.isArray(stored.records)) return [];
  return stored.records.length > mostRecords ? [] : stored.records.filter(isConsent);
}

function isConsent(value: unknown): value is SellerConsent {
  if (!isRecord(value)) return false;
  const { subjectId, organizationId, domain, domainRevision } = value;
  const isDomain = typeof domain === 'string' && domain.length <= 253 && domain.includes('.');
  return (
    isUuid(subjectId) &&
    isUuid(organizationId) &&
    isDomain &&
    URL.parse(`https://${domain}`)?.href === `https://${domain}/` &&
    typeof domainRevision === 'string' &&
    domainRevision.trim() !== '' &&
    domainRevision.length <= 240
  );
}
