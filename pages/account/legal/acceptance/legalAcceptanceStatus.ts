import { legalConfig } from '#core/config/legalConfig.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { LogSentence } from '#core/values/serviceResult.ts';
import { type LegalAcceptanceErrorCode, legalAcceptanceFailure } from './mapLegalAcceptanceError.ts';

export interface LegalAcceptanceRecord {
  readonly termsVersion: string;
  readonly privacyVersion: string;
  readonly acceptedAt: string;
  readonly source: 'registration' | 'reaccept';
}

export interface LegalAcceptanceStatus {
  /** The record covers the documents of this build. */
  readonly accepted: boolean;
  /** Of those documents. */
  readonly currentVersion: string;
  readonly acceptedTermsVersion: string | null;
  readonly acceptedPrivacyVersion: string | null;
  readonly acceptedAt: string | null;
  readonly source: LegalAcceptanceRecord['source'] | null;
  /** While nobody can say whether they were accepted, there is nothing to accept either. */
  readonly availability: 'available' | 'unavailable';
  readonly errorCode?: LegalAcceptanceErrorCode;
  readonly causeCode?: string;
  readonly message?: LogSentence;
}

export function describeRecord(record: LegalAcceptanceRecord | null): LegalAcceptanceStatus {
  const { currentVersion, termsVersion, privacyVersion } = legalConfig;
  return {
    accepted:
      record?.termsVersion === termsVersion &&
      record.privacyVersion === privacyVersion &&
      !Number.isNaN(Date.parse(record.acceptedAt)),
    currentVersion,
    acceptedTermsVersion: record?.termsVersion ?? null,
    acceptedPrivacyVersion: record?.privacyVersion ?? null,
    acceptedAt: record?.acceptedAt ?? null,
    source: record?.source ?? null,
    availability: 'available',
  };
}

export const notAccepted = describeRecord(null);

export function unavailable(failure = legalAcceptanceFailure('SERVICE_UNAVAILABLE')): LegalAcceptanceStatus {
  const { code: errorCode, ...rest } = failure;
  return { ...notAccepted, availability: 'unavailable', errorCode, ...rest };
}

export const policyChanged = unavailable(legalAcceptanceFailure('POLICY_CHANGED'));

export const isSource = (value: unknown): value is LegalAcceptanceRecord['source'] =>
  value === 'registration' || value === 'reaccept';

const time = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d{1,6})?(Z|[+-]\d\d:\d\d)$/;
const isVersion = (value: unknown): value is string => typeof value === 'string' && value.trim() !== '';

/** Older versions than those of today are an answer as good as any: the person is asked again. */
export function parseLegalAcceptanceStatusRows(rows: unknown): LegalAcceptanceStatus {
  const row: unknown = Array.isArray(rows) && rows.length === 1 ? rows[0] : undefined;
  if (!isRecord(row)) return unavailable();
  const { current_terms_version, current_privacy_version, source, accepted_at: acceptedAt } = row;
  const { accepted_terms_version: termsVersion, accepted_privacy_version: privacyVersion } = row;
  if (!isVersion(current_terms_version) || !isVersion(current_privacy_version)) return unavailable();
  if (current_terms_version !== legalConfig.termsVersion || current_privacy_version !== legalConfig.privacyVersion) {
    return policyChanged;
  }
  if ([termsVersion, privacyVersion, acceptedAt, source].every(value => value === null)) return notAccepted;
  if (!isVersion(termsVersion) || !isVersion(privacyVersion) || !isSource(source)) return unavailable();
  if (typeof acceptedAt !== 'string' || !time.test(acceptedAt) || Number.isNaN(Date.parse(acceptedAt))) {
    return unavailable();
  }
  return describeRecord({ termsVersion, privacyVersion, acceptedAt, source });
}
