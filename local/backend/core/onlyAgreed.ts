import { agreedGiven, refuseWord } from './agreedGiven.ts';
import { agreedPart, isBeyond } from './beyond.ts';

import type { Procedure, ServerlessFunction } from './module.ts';
import type { ModuleExport } from './moduleExports.ts';
import { Column, type Columns, type Table } from './schema.ts';

/** The same modules as a backend has them that knows only what was agreed: whatever goes `beyond` that is missing. */
export function onlyAgreed(modules: readonly ModuleExport[]): ModuleExport[] {
  return modules.flatMap<ModuleExport>(one => {
    const isExtra = isBeyond(one, 'kind');
    // Procedures still keep their data in tables and buckets that clients don't know.
    if (one.kind === 'table') return agreedTable(one, isExtra);
    if (isExtra && one.kind === 'bucket') return { kind: one.kind, name: one.name };
    if (isExtra) return [];
    if (one.kind === 'procedure') return agreedProcedure(one);
    return one.kind === 'function' ? agreedFunction(one) : one;
  });
}

function agreedColumns(columns: Columns): Columns {
  const agreed = Object.entries(columns).filter(([, { traits }]) => !traits.beyond);
  return Object.fromEntries(agreed.map(([name, column]) => [name, agreedColumn(column)]));
}

function agreedColumn(column: Column): Column {
  const parse = (value: unknown) => {
    const read = agreedGiven(column.parse(value), column.traits.extraFields ?? {});
    return column.isBeyond(read) ? refuseWord(read) : read;
  };
  return new Column(column.type, parse, column.traits);
}

function agreedTable(table: Table, isExtra: boolean): Table {
  return { ...table, open: isExtra ? {} : agreedColumns(table.columns) };
}

function agreedProcedure(procedure: Procedure): Procedure {
  const args = agreedColumns(procedure.args);
  const extra = Object.entries(procedure.args).filter(([name]) => !args[name]);
  const withExtra = (given: unknown) =>
    Object.assign(Object.fromEntries(extra.map(([name, { traits }]) => [name, traits.makeDefault?.() ?? null])), given);
  return { ...procedure, args, run: (ctx, given) => agreedPart(procedure.run(ctx, withExtra(given))) };
}

function agreedFunction(called: ServerlessFunction): ServerlessFunction {
  return {
    ...called,
    run: async (ctx, body, request) => agreedPart(await called.run(ctx, agreedGiven(body, called.beyondIn), request)),
  };
}
