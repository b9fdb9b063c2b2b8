import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** What somebody asks of those who help. */
export interface SupportRequest {
  readonly subject: string;
  readonly message: string;
}

export const longest = { subject: 120, message: 2_000 } as const satisfies Record<keyof SupportRequest, number>;

const refused = failure('SUPPORT_REQUEST_FAILED', 'The support request could not be sent.');

export const createSupportRequests = ({ getClient }: Pick<ServiceBackend, 'getClient'>) => ({
  submitSupport: (request: SupportRequest): Promise<ServiceResult> =>
    ask(
      getClient,
      ({ functions }) => functions.invoke<unknown>('email-api', { body: { action: 'support.submit', ...request } }),
      refused,
      // It answers failures as well; what it says beside a success is nothing to us.
      (answer: unknown) => (isRecord(answer) && answer.ok === true && answer.data !== undefined ? true : undefined),
    ),
});

export const supportRequests = createSupportRequests(serviceBackend);
