import { createListeners } from '../state/listeners.ts';

export interface ObservabilityEvent {
  severity: 'info' | 'error';
  operation: string;
  requestId: string;
  fields: Readonly<Record<string, unknown>>;
}

type ErrorCategory = 'NOT_CONFIGURED' | 'INTERNAL';

/** Follows operations through the page, so that what belongs to one request can be told together. */
export interface Observability {
  subscribe(listener: (event: ObservabilityEvent) => void): () => void;
  /** Runs a function as a named operation and answers what it answers. */
  runOperation<T>(operation: string, fields: Readonly<Record<string, unknown>>, run: () => T): T;
  /** Operations that the function begins before it first waits belong to this request. */
  runWithRequestId<T>(requestId: string, run: () => T): T;
  /** The one under which this code runs, or a new one. */
  getRequestId(): string;
  recordErrorBoundary(event: {
    surface: string;
    operation: string;
    errorCategory: ErrorCategory;
    requestId: string;
  }): void;
  /** A text key of the namespace `monetization`, where there is something to say. */
  errorTextKey(category: string): string | null;
}

const errorTexts: Readonly<Record<string, string>> = {
  NOT_CONFIGURED: 'error.NOT_CONFIGURED',
  INTERNAL: 'error.GENERIC',
};

export function createObservability(): Observability {
  const listeners = createListeners<ObservabilityEvent>();
  let current: string | undefined;
  const getRequestId = () => current ?? crypto.randomUUID();

  return {
    subscribe: listeners.add,
    runOperation(operation, fields, run) {
      const requestId = getRequestId();
      const start = performance.now();
      const tell = (severity: ObservabilityEvent['severity']) => {
        const durationMs = Math.round(performance.now() - start);
        listeners.tell({ severity, operation, requestId, fields: { ...fields, durationMs } });
      };
      const succeed = () => tell('info');
      const fail = () => tell('error');
      try {
        const result = run();
        if (result instanceof Promise) void result.then(succeed, fail);
        else succeed();
        return result;
      } catch (error) {
        fail();
        throw error;
      }
    },
    runWithRequestId(requestId, run) {
      const outer = current;
      current = requestId;
      try {
        return run();
      } finally {
        current = outer;
      }
    },
    getRequestId,
    recordErrorBoundary({ operation, requestId, ...fields }) {
      listeners.tell({ severity: 'error', operation, requestId, fields });
    },
    errorTextKey: category => errorTexts[category] ?? null,
  };
}

export const observability = createObservability();
