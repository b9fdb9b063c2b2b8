import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

export interface ProgramApplication {
  readonly id: string;
  readonly status: string;
}

const readFailed = failure('APPLICATIONS_READ_FAILED', 'The applications could not be read.');

function readApplications(reply: unknown): ProgramApplication[] | undefined {
  const rows = isRecord(reply) ? reply.applications : reply;
  if (!Array.isArray(rows)) return undefined;
  return rows.flatMap((row: unknown) =>
    isRecord(row) && typeof row.id === 'string' && typeof row.status === 'string'
      ? [{ id: row.id, status: row.status }]
      : [],
  );
}

const list = (procedure: string, args = {}): Promise<ServiceResult<ProgramApplication[]>> =>
  ask(serviceBackend.getClient, client => client.rpc(procedure, args), readFailed, readApplications);

/** How the person's other applications stand. They are written and answered on the account site. */
export const programApplications = {
  business: () => list('list_my_business_application_statuses'),
  listMyProgramApplications: () => list('list_my_program_applications', { target_after_id: null, target_limit: 20 }),
};
