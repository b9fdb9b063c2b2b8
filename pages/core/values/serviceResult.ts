/** What services answer instead of raising. The message is English: a log's and a last resort; screens go by the code. */
export type ServiceResult<Data = void, Code extends string = string> =
  | { readonly ok: true; readonly data: Data }
  | { readonly ok: false; readonly error: { readonly code: Code; readonly message: string } };

export const failure = <Code extends string>(code: Code, message: string) =>
  ({ ok: false, error: { code, message } }) as const;
