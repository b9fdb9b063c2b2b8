import { isRecord } from '#core/values/isRecord.ts';

const procedure = 'get_current_legal_acceptance_status';

export function isMissingLegalStatusProcedure(error: unknown): boolean {
  if (!isRecord(error) || typeof error.message !== 'string') return false;
  if (error.code === 'PGRST202') {
    return new RegExp(`could not find (the )?function (public\\.)?${procedure}`, 'i').test(error.message);
  }
  return (
    error.code === '42883' &&
    new RegExp(`function (public\\.)?${procedure}\\(.*\\) does not exist`, 'is').test(error.message)
  );
}
