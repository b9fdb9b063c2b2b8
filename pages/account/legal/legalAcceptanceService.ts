import { firstRow } from '#core/backend/firstRow.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { legalConfig } from '#core/config/legalConfig.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { isMissingLegalStatusProcedure } from './acceptance/isMissingLegalStatusProcedure.ts';
import {
  describeRecord,
  type LegalAcceptanceStatus,
  parseLegalAcceptanceStatusRows,
  unavailable,
} from './acceptance/legalAcceptanceStatus.ts';
import {
  type LegalAcceptanceErrorCode,
  type LegalAcceptanceFailure,
  legalAcceptanceFailure,
  mapLegalAcceptanceError,
} from './acceptance/mapLegalAcceptanceError.ts';

/** Whether people have accepted the documents that this build shows. The backend keeps the evidence. */
export interface LegalAcceptanceService {
  getStatus(userId: string): Promise<LegalAcceptanceStatus>;
  acceptCurrent(userId: string): Promise<ServiceResult<LegalAcceptanceStatus, LegalAcceptanceErrorCode>>;
}

const statusPatience = 12_000;
const writePatience = 8_000;

export function createLegalAcceptance({ getClient }: Pick<ServiceBackend, 'getClient'>): LegalAcceptanceService {
  const { termsVersion, privacyVersion } = legalConfig;

  return {
    async getStatus(userId) {
      const client = getClient();
      if (!client) return unavailable();
      const signal = AbortSignal.timeout(statusPatience);
      try {
        const { data, error } = await client
          .rpc('get_current_legal_acceptance_status', { expected_user_id: userId })
          .abortSignal(signal)
          .retry(false);
        if (!error) return parseLegalAcceptanceStatusRows(data);
        if (!isMissingLegalStatusProcedure(error)) return unavailable(mapLegalAcceptanceError(error));
        // Few have one that old, so it is no part of the start.
        const { readOlderBackend } = await import('./acceptance/readOlderBackend.ts');
        return await readOlderBackend(client, userId, AbortSignal.any([signal, AbortSignal.timeout(writePatience)]));
      } catch (error) {
        return unavailable(mapLegalAcceptanceError(error));
      }
    },

    async acceptCurrent(userId) {
      const refuse = (error: LegalAcceptanceFailure) => ({ ok: false, error }) as const;
      const client = getClient();
      if (!client) return refuse(legalAcceptanceFailure('SERVICE_UNAVAILABLE'));
      try {
        const { data, error } = await client
          .rpc('accept_current_legal_terms', {
            expected_terms_version: termsVersion,
            expected_privacy_version: privacyVersion,
            expected_user_id: userId,
          })
          .abortSignal(AbortSignal.timeout(writePatience))
          .retry(false);
        const row = firstRow<unknown>(data);
        if (error || !isRecord(row)) return refuse(mapLegalAcceptanceError(error));
        const status = describeRecord({
          termsVersion: String(row.terms_version),
          privacyVersion: String(row.privacy_version),
          acceptedAt: String(row.accepted_at),
          source: 'reaccept',
        });
        if (status.accepted) return { ok: true, data: status };
        const isCurrent = row.terms_version === termsVersion && row.privacy_version === privacyVersion;
        return refuse(legalAcceptanceFailure(isCurrent ? 'SERVICE_UNAVAILABLE' : 'POLICY_CHANGED'));
      } catch (error) {
        return refuse(mapLegalAcceptanceError(error));
      }
    },
  };
}

export const legalAcceptanceService = createLegalAcceptance(serviceBackend);
