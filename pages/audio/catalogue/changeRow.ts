import { ask } from '#core/backend/ask.ts';
import type { ServiceBackend } from '#core/backend/serviceBackend.ts';
import type { ServiceFailure, ServiceResult } from '#core/values/serviceResult.ts';

/** Changes one row. Whoever may not change it finds nothing to change, which is a failure. */
export const changeRow = (
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  table: string,
  id: string,
  changes: object,
  otherwise: ServiceFailure,
): Promise<ServiceResult> =>
  ask(
    getClient,
    client => client.from(table).update(changes).eq('id', id).select('id'),
    otherwise,
    ([row]: { id: string }[]) => row,
  );
