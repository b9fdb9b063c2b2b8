import { failure, renameRefusal, type ServiceResult } from '#core/values/serviceResult.ts';

/** Watching tells these three apart from all that may pass by itself. */
const names = {
  PERMISSION_DENIED: 'LIVE_FORBIDDEN',
  NOT_FOUND: 'LIVE_NOT_FOUND',
  CONFLICT: 'LIVE_SHARE_CONFLICT',
};

export const nameLiveRefusal = <Data>(answer: ServiceResult<Data>): ServiceResult<Data> => renameRefusal(answer, names);

export const sessionIdMissing = failure('VALIDATION_ERROR', 'Session ID is required.');
