export interface ObservabilityEvent {
  severity: string;
  operation: string;
  requestId?: string;
  fields?: Readonly<Record<string, unknown>>;
}

export type ErrorCategory = 'NOT_CONFIGURED' | 'INTERNAL';

/** Follows operations through the page, so that what belongs to one request can be told together. */
export interface Observability {
  subscribe(listener: (event: ObservabilityEvent) => void): () => void;
  /** Runs a function as a named operation and answers what it answers. */
  runOperation<T>(operation: string, fields: Readonly<Record<string, unknown>>, run: () => T): T;
  runWithRequestId<T>(requestId: string, run: () => T): T;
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

export declare const observability: Observability;
