/** The answer of services whose refusals have no codes. The message is an English sentence. */
export type PlainResult<Data> = { readonly ok: true; readonly data: Data } | PlainRefusal;

export interface PlainRefusal {
  readonly ok: false;
  readonly message: string;
}

export const refusal = (message: string): PlainRefusal => ({ ok: false, message });
