import type { MemoryDatabase } from '../data/memoryDatabase.ts';
import { type BackendRequest, jsonBody, type Reply } from '../http/exchange.ts';
import type { Ctx, Procedure } from '../module.ts';
import { type Column, Refusal } from '../schema.ts';
import { arrangeRows } from './arrangeRows.ts';
import { rowsReply } from './rowsReply.ts';
import { TableRequest } from './tableRequest.ts';

export class RestService {
  readonly #database: MemoryDatabase;
  readonly #procedures: ReadonlyMap<string, Procedure>;

  constructor(database: MemoryDatabase, procedures: ReadonlyMap<string, Procedure>) {
    this.#database = database;
    this.#procedures = procedures;
  }

  answer(request: BackendRequest, ctx: Ctx): Reply {
    const [name, procedure] = request.path;
    if (!name) return { status: 200, body: { swagger: '2.0', info: { title: 'Local backend' } } };
    if (name === 'rpc') return this.#call(procedure ?? '', request, ctx);
    const rows = this.#database.publicTable(name);
    if (rows) return new TableRequest(rows, this.#database.db, ctx, request).answer();
    throw new Refusal(404, 'PGRST205', `Could not find the table 'public.${name}' in the schema cache`);
  }

  #call(name: string, request: BackendRequest, ctx: Ctx): Reply {
    const isRead = request.method === 'GET' || request.method === 'HEAD';
    const given = (isRead ? Object.fromEntries(request.query) : jsonBody(request)) as Record<string, unknown>;
    const procedure = this.#procedures.get(name);
    if (!procedure || !fits(procedure, given)) {
      const signature = `public.${name}(${Object.keys(given).join(', ')})`;
      throw new Refusal(404, 'PGRST202', `Could not find the function ${signature} in the schema cache`, {
        hint: procedure ? `Its arguments are: ${Object.keys(procedure.args).join(', ')}` : null,
      });
    }
    const args = Object.fromEntries(
      Object.entries(procedure.args).map(([name, column]) => [name, readArgument(name, column, given[name])]),
    );
    const result = this.#database.transaction(() => procedure.run(ctx, args));
    if (result === undefined) return { status: 204 };
    if (!Array.isArray(result)) return { status: 200, body: result };
    const rows = isRead ? result : arrangeRows(result, request.query);
    return rowsReply(request, { status: 200, rows, offset: 0, total: undefined });
  }
}

/** The hosted service finds a procedure by its name and the names of its arguments. */
function fits({ args }: Procedure, given: Record<string, unknown>): boolean {
  const isComplete = Object.entries(args).every(([name, column]) => column.optional || name in given);
  return isComplete && Object.keys(given).every(name => name in args);
}

function readArgument(name: string, { traits, parse }: Column, given: unknown): unknown {
  if (given !== undefined && given !== null) return parse(given);
  if (given === undefined && traits.makeDefault) return traits.makeDefault();
  if (traits.nullable) return null;
  throw new Refusal(400, '23502', `The argument "${name}" must not be null.`);
}
