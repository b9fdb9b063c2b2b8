import type { SupabaseClient } from '@supabase/supabase-js';
import type { MessageSendContext, MessageSendError } from './messageSendError.ts';

export interface MessageSendAttempt {
  /** From 1. */
  readonly attemptNumber: number;
  readonly outcome: 'success' | 'failure';
  readonly durationMs: number;
  /** The session was renewed before this attempt. */
  readonly sessionRefreshAttempted: boolean;
  readonly error?: MessageSendError;
}

/** What one attempt answered. */
export interface MessageSendReply<Data> {
  readonly data: Data | null;
  readonly error: unknown;
}

export interface MessageSendRun<Data> {
  readonly client: Pick<SupabaseClient, 'auth' | 'realtime'>;
  readonly context: MessageSendContext;
  /** Starts one attempt. What it raises counts as its error. */
  readonly operation: () => PromiseLike<MessageSendReply<Data>>;
  readonly onAttempt?: (attempt: MessageSendAttempt) => void;
  readonly delay?: (milliseconds: number) => Promise<void>;
}

export interface MessageSendRunResult<Data> {
  readonly result: MessageSendReply<Data>;
  readonly attemptCount: number;
  readonly sessionRefreshAttempted: boolean;
  /** Only when the run ends in failure. */
  readonly error?: MessageSendError;
}

/** Tries at most three times, with one renewal of the session and one wait between them. */
export declare function runMessageSendWithRetry<Data>(run: MessageSendRun<Data>): Promise<MessageSendRunResult<Data>>;

/** The fields of a log entry about an attempt: never what was written, and people's ids only by their ends. */
export declare function buildMessageSendTelemetry(
  context: MessageSendContext,
  attempt: MessageSendAttempt,
): Record<string, unknown>;
