import { BrowserClient, createTransport, type ExhaustiveDataCollection } from '@sentry/browser';
import type { ErrorReportConfig } from '../errorReportConfig.ts';
import { buildRendererErrorEvent } from './errorReportEvent.ts';

const nothing = {
  userInfo: false,
  cookies: false,
  httpHeaders: { request: false, response: false },
  httpBodies: [],
  urlQueryParams: false,
  graphQL: { document: false, variables: false },
  genAI: { inputs: false, outputs: false },
  mcp: { inputs: false, outputs: false },
  databaseQueryData: false,
  queues: false,
  stackFrameVariables: false,
  frameContextLines: 0,
} satisfies ExhaustiveDataCollection;

/** Sends only while `isOpen` says so, and never more than the event that we build ourselves. */
export function createErrorReportClient(config: ErrorReportConfig, isOpen: () => boolean, ended: AbortSignal) {
  return new BrowserClient({
    ...config,
    integrations: [],
    stackParser: () => [],
    sendClientReports: false,
    tracesSampleRate: 0,
    maxBreadcrumbs: 0,
    dataCollection: nothing,
    beforeSend: event => (isOpen() ? buildRendererErrorEvent(event, config) : null),
    transport: options =>
      createTransport({ ...options, bufferSize: 10 }, async ({ body }) => {
        if (!isOpen()) throw new Error('DIAGNOSTICS_DISABLED');
        const { status, headers } = await fetch(options.url, {
          method: 'POST',
          body: body as BodyInit,
          credentials: 'omit',
          referrerPolicy: 'no-referrer',
          signal: AbortSignal.any([ended, AbortSignal.timeout(3_000)]),
        });
        return {
          statusCode: status,
          headers: {
            'x-sentry-rate-limits': headers.get('x-sentry-rate-limits'),
            'retry-after': headers.get('retry-after'),
          },
        };
      }),
  });
}
