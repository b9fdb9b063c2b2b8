import type { FunctionInvokeOptions, FunctionsError, SupabaseClient } from '@supabase/supabase-js';
import { isRecord } from '../values/isRecord.ts';

export interface FunctionAnswer {
  /** What the function said, also where it refused. Empty when that was no record. */
  readonly reply: Readonly<Record<string, unknown>>;
  /** Set when the function refused or, then without a status, couldn't be reached. */
  readonly error?: { readonly message: string; readonly status?: number };
}

/** Calls a serverless function. The client by itself keeps what a refusal says out of reach. */
export async function callFunction(
  client: SupabaseClient,
  name: string,
  body?: object,
  options: Omit<FunctionInvokeOptions, 'body'> = {},
): Promise<FunctionAnswer> {
  const { data, error } = await client.functions.invoke<unknown>(name, body ? { ...options, body } : options);
  if (!error) return { reply: isRecord(data) ? data : {} };
  const { message, context: response }: FunctionsError = error;
  if (!(response instanceof Response)) return { reply: {}, error: { message } };
  const said: unknown = await response.json().catch(() => null);
  return { reply: isRecord(said) ? said : {}, error: { message, status: response.status } };
}
