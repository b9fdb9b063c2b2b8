import { FunctionsHttpError, type SupabaseClient } from '@supabase/supabase-js';
import { isRecord } from '../values/isRecord.ts';

export interface FunctionAnswer {
  /** What the function said, also where it refused. Empty when that was no record. */
  readonly reply: Readonly<Record<string, unknown>>;
  /** Set when the function refused or couldn't be reached. */
  readonly error?: { readonly message: string; readonly status?: number };
}

/** Calls a serverless function. The client by itself keeps what a refusal says out of reach. */
export async function callFunction(client: SupabaseClient, name: string, body: object): Promise<FunctionAnswer> {
  const { data, error } = await client.functions.invoke<unknown>(name, { body });
  if (!error) return { reply: isRecord(data) ? data : {} };
  const { message } = error as Error;
  if (!(error instanceof FunctionsHttpError)) return { reply: {}, error: { message } };
  const said: unknown = await error.context.json().catch(() => null);
  return { reply: isRecord(said) ? said : {}, error: { message, status: error.context.status } };
}
