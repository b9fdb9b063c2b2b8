import type { UiLanguageCode } from '#contract/languages.ts';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';

/** What somebody asks of those who help. */
export interface SupportRequest {
  readonly subject: string;
  readonly message: string;
  /** Stays while the words do: whoever sends them once more, as the answer was lost, asks nothing new. */
  readonly requestId?: string;
}

export const longest = { subject: 120, message: 2_000 } as const;

const refused = failure('SUPPORT_REQUEST_FAILED', 'The support request could not be sent.');

/** The service's mail route, for people who ask something and for the operators who look after its mails. */
export function createEmailOperationsService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  const perform = (action: string, fields: object = {}): Promise<ServiceResult<unknown>> =>
    ask(
      getClient,
      ({ functions }) => functions.invoke<unknown>('email-api', { body: { action, ...fields } }),
      refused,
      // It answers failures as well, and beside a success it may have nothing to say.
      (answer: unknown) => {
        if (!isRecord(answer) || answer.ok !== true) return undefined;
        return answer.data === null ? true : answer.data;
      },
    );
  return {
    submitSupport: (request: SupportRequest) => perform('support.submit', request),
    submitContact: (request: SupportRequest) => perform('contact.submit', request),
    getAdminSummary: () => perform('admin.summary'),
    getAdminOperations: (limit = 50) => perform('admin.list', { limit }),
    retry: (messageId: string) => perform('admin.retry', { messageId }),
    cancel: (messageId: string) => perform('admin.cancel', { messageId }),
    sendAdminTest: (locale: UiLanguageCode = 'en') => perform('admin.test', { locale }),
  };
}

export const emailOperationsService = createEmailOperationsService(serviceBackend);
