type Sent<Data, Refusal> =
  { readonly data: Data; readonly error: null } | { readonly data: null; readonly error: Refusal };

/**
 * For a file whose `path` is made for it alone. A browser whose connection breaks off sends it again by itself, and hears
 * that there is one of this name: then it has arrived.
 */
export async function uploadOnce<Refusal extends object>(
  path: string,
  sending: PromiseLike<Sent<{ path: string }, Refusal>>,
): Promise<Sent<{ path: string }, Refusal>> {
  const sent = await sending;
  return isTaken(sent.error) ? { data: { path }, error: null } : sent;
}

/** Some versions of the storage say it in the status of their answer, others only beside it. */
const isTaken = (refusal: { readonly status?: number; readonly statusCode?: string } | null) =>
  refusal?.status === 409 || refusal?.statusCode === '409';
