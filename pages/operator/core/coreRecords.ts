import {
  type Field,
  flag,
  id,
  instant,
  label,
  list,
  one,
  optional,
  optionalList,
  record,
  text,
  written,
} from '#core/values/replyFields.ts';

/** Numbers come as digits, however large they get. */
const count = written('a number', value => /^(0|[1-9]\d{0,29})$/.test(value));
const name = label(200);

const item = record({ id: name, label: text(200), detail: text(200), status: text(40), createdAt: instant });
export type CoreItem = ReturnType<typeof item>;

/** Names the last row of a page, behind which the next begins. */
const cursor = record({ createdAt: instant, id: name });

export const page = record({ items: list(item, 50), hasMore: flag, nextCursor: optional(cursor) });
export const coreCounts = record({ total: count, events24h: optional(count) });

const shapes = {
  roles: record({
    kind: one('role_assignment'),
    id: name,
    userId: id,
    roleKey: name,
    scopeType: name,
    grantedBy: optional(id),
    createdAt: instant,
    expiresAt: optional(instant),
    revokedAt: optional(instant),
  }),
  audit: record({
    kind: one('audit_metadata'),
    id: name,
    actorId: optional(id),
    actionType: name,
    targetType: name,
    targetId: optional(name),
    result: name,
    createdAt: instant,
    correlationId: optional(name),
  }),
  exports: record({
    kind: one('export_metadata'),
    id: name,
    module: name,
    format: name,
    status: name,
    createdAt: instant,
    completedAt: optional(instant),
    expiresAt: optional(instant),
  }),
};
export type CoreSource = keyof typeof shapes;
export type CoreRecord = ReturnType<(typeof shapes)[CoreSource]>;

/** All that is known of one row of a list. */
export const recordOf = (source: CoreSource): Field<CoreRecord> => shapes[source];

/** The numbers of the overview, the most telling first. */
export const numberNames = [
  'supportOpen',
  'auditEvents24h',
  'supportPending',
  'flagsTotal',
  'rolesTotal',
  'supportTotal',
  'exportsVisibleTotal',
] as const;

const number = optional(
  record({ available: flag, value: optional(count), checkedAt: optional(instant), reason: optional(text(80)) }),
);
export const numbers = record({
  metrics: record(Object.fromEntries(numberNames.map(one => [one, number])) as Record<NumberName, typeof number>),
});
export type NumberName = (typeof numberNames)[number];

/** Which lists there are, and where in the center the person reads those that they may see. */
export const coreEntry = record({
  sources: list(
    record({
      route: name,
      availability: one('ready', 'unavailable'),
      access: one('allowed', 'forbidden'),
      features: optionalList(name, 20),
      searchScopes: optionalList(record({}), 50),
    }),
    20,
  ),
});
