import type { Ctx, ServerlessFunction } from '../module.ts';
import { Refusal } from '../schema.ts';
import { type BackendRequest, jsonBody, type Reply } from './exchange.ts';

export async function runFunction(
  functions: ReadonlyMap<string, ServerlessFunction>,
  request: BackendRequest,
  ctx: Ctx,
): Promise<Reply> {
  const { method, path, query, headers, body } = request;
  const called = functions.get(path[0] ?? '');
  if (!called) throw new Refusal(404, 'NOT_FOUND', 'Requested function was not found');
  const isJson = headers['content-type']?.includes('json');
  const url = new URL(`http://127.0.0.1/${path.join('/')}?${query}`);
  const init = {
    method,
    headers: headers as Record<string, string>,
    ...(body.length && { body }),
  };
  const result = await called.run(ctx, isJson ? jsonBody(request) : body, new Request(url, init));
  if (!(result instanceof Response)) return { status: 200, body: result ?? null };
  return { status: result.status, body: result.body ?? undefined, headers: Object.fromEntries(result.headers) };
}
