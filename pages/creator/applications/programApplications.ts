import { ask } from '#core/backend/ask.ts';
import { noBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { createProgramApplicationClient } from './programApplicationClient.ts';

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

async function listOther(): Promise<ServiceResult<ProgramApplication[]>> {
  const client = serviceBackend.getClient();
  if (!client) return noBackend();
  const answer = await createProgramApplicationClient(client).listMyProgramApplications({ limit: 20 });
  if (!answer.ok) return answer;
  const applications = readApplications(answer.data);
  return applications ? { ok: true, data: applications } : readFailed;
}

/** How the person's other applications stand. They are written and answered on the account site. */
export const programApplications = {
  business: () =>
    ask(
      serviceBackend.getClient,
      client => client.rpc('list_my_business_application_statuses'),
      readFailed,
      readApplications,
    ),
  other: listOther,
};
