import { body, label, list as listOf, optional, record } from '#core/values/replyFields.ts';
import { economics, programStatuses, socialProfile } from '#operator/programs/programRecords.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { readGiven } from '../../core/readGiven.ts';
import {
  currentTime,
  fail,
  id,
  int,
  json,
  list,
  now,
  oneOf,
  type Row,
  type RowOf,
  table,
  text,
  uuid,
} from '../../core/schema.ts';

export const programKind = oneOf('partner', 'ambassador', 'advertiser');

export type ProgramStatus = (typeof programStatuses)[number];

/** Who would like to work with the service. They write it on the account site. */
export const program_applications = table({
  id,
  user_id: uuid.refs('profiles', 'cascade'),
  program_kind: programKind,
  status: oneOf(...programStatuses).default('submitted'),
  /** Rises with every change, so that nobody decides about what they haven't seen. */
  revision: int.default(1),
  created_at: now,
  updated_at: now,
});
export type ProgramApplication = Row<typeof program_applications>;

interface SocialProfile {
  platform: 'instagram' | 'youtube' | 'tiktok' | 'twitch' | 'x';
  handle: string;
  canonicalUrl: string;
}

export interface Economics {
  price: { amountMinor: number; currency: 'TRY' | 'USD' | 'EUR' | 'GBP' };
  scope: string;
  unit: 'post' | 'story' | 'video' | 'hour' | 'bundle' | 'other';
  quantity: number;
  servicePeriod: { startAt: string; endAt: string };
  pricingDescription: string;
}

export interface ProgramContent {
  displayName: string;
  introduction: string;
  socialProfiles: SocialProfile[];
  initialOffer?: Economics;
}

/** Everything that somebody has told of themselves, each time whole: the first is what they applied with. */
export const program_snapshots = table({
  id,
  application_id: uuid.refs('program_applications', 'cascade'),
  content: json<ProgramContent>(),
  created_at: now,
});

/** What has happened to an application. */
export const program_events = table({
  id,
  application_id: uuid.refs('program_applications', 'cascade'),
  event_type: text,
  actor_id: uuid.null.refs('profiles', 'set null'),
  public_reason: text.null,
  /** For operators alone. */
  internal_note: text.null,
  snapshot_id: uuid.null,
  /** What was asked for, or given in answer to it. */
  fields: list(text).default(() => []),
  answers_id: uuid.null,
  correlation_id: uuid,
  revision: int,
  /** By which a change that is sent twice is known again, and what it said. */
  idempotency_key: text.null,
  request: text.null,
  created_at: now,
});
export type ProgramEvent = Row<typeof program_events>;

export const snapshotsOf = (db: Database, application_id: string) => db(program_snapshots).where({ application_id });
export const eventsOf = (db: Database, application_id: string) => db(program_events).where({ application_id });

const told = record({
  displayName: label(200),
  introduction: body(4_000),
  socialProfiles: listOf(socialProfile, 20),
  initialOffer: optional(economics),
});
const longestContent = 20_000;

/** Operators read applications as a list, which one that isn't as agreed would make unreadable. */
function keepContent(db: Database, application_id: string, content: ProgramContent): string {
  const isReadable = readGiven(told, content) && JSON.stringify(content).length <= longestContent;
  if (!isReadable) fail('VALIDATION_ERROR', 'PT422');
  return db(program_snapshots).insert({ application_id, content }).id;
}

/** Keeps what the applicant tells now in place of what they told before. */
export function tellAnew(db: Database, { id: application_id }: ProgramApplication, changes: Partial<ProgramContent>) {
  const content = { ...snapshotsOf(db, application_id).at(-1)!.content, ...changes };
  return keepContent(db, application_id, content);
}

interface Happening extends Partial<Omit<ProgramEvent, 'application_id' | 'revision'>> {
  event_type: string;
}

/** Keeps what happened where the application itself stays as it is. */
export const note = (db: Database, { id, revision }: Pick<ProgramApplication, 'id' | 'revision'>, event: Happening) =>
  db(program_events).insert({ correlation_id: crypto.randomUUID(), ...event, application_id: id, revision });

/** Brings an application a step further, and keeps what happened. */
export function advance(
  db: Database,
  { id, revision: last }: ProgramApplication,
  { status, ...event }: Happening & { status: ProgramStatus },
): ProgramEvent {
  const revision = last + 1;
  db(program_applications).update({ id }, { status, revision, updated_at: currentTime() });
  return note(db, { id, revision }, event);
}

/** What is asked of the applicant now. */
export function openRequestOf(db: Database, { id, status }: ProgramApplication): ProgramEvent | undefined {
  if (status !== 'additional_information_required') return undefined;
  return eventsOf(db, id).findLast(({ event_type }) => event_type === 'INFORMATION_REQUESTED');
}

const isOver: readonly ProgramStatus[] = ['rejected', 'withdrawn', 'accepted_pending_activation'];

export const submit_program_application = rpc(
  {
    target_input: json<ProgramContent & { programKind: ProgramApplication['program_kind'] }>(),
    target_idempotency_key: text,
  },
  ({ db, me: user_id }, { target_input: { programKind: program_kind, ...content } }) => {
    const isOpen = ({ status }: ProgramApplication) => !isOver.includes(status);
    if (db(program_applications).where({ user_id, program_kind }).some(isOpen))
      fail('OPEN_APPLICATION_EXISTS', 'PT409');
    const { id } = db(program_applications).insert({ user_id, program_kind });
    keepContent(db, id, content);
    return { id, status: 'submitted' };
  },
);

/** What applicants do names their application as they saw it. */
export const applying = { target_application_id: uuid, target_expected_revision: int, target_idempotency_key: text };

export function findOwn(
  db: Database,
  user_id: string,
  {
    target_application_id: id,
    target_expected_revision,
  }: Pick<RowOf<typeof applying>, 'target_application_id' | 'target_expected_revision'>,
): ProgramApplication {
  const known = db(program_applications).find({ id, user_id }) ?? fail('NOT_FOUND', 'PT404');
  return known.revision === target_expected_revision ? known : fail('REVISION_CONFLICT', 'PT409');
}

/** Only what was asked for can be told anew. */
export const provide_program_information = rpc(
  { ...applying, target_request_id: uuid, target_patch: json<Partial<ProgramContent>>() },
  ({ db, me: user_id }, { target_request_id, target_patch, ...args }) => {
    const known = findOwn(db, user_id, args);
    const asked = openRequestOf(db, known);
    if (asked?.id !== target_request_id) return fail('INFORMATION_REQUEST_CONFLICT', 'PT409');
    const fields = Object.keys(target_patch);
    if (!fields.length || fields.some(field => !asked.fields.includes(field))) fail('VALIDATION_ERROR', 'PT422');
    const snapshot_id = tellAnew(db, known, target_patch);
    const event = { event_type: 'INFORMATION_PROVIDED', actor_id: user_id, snapshot_id, fields, answers_id: asked.id };
    advance(db, known, { status: 'under_review', ...event });
    return { id: known.id, status: 'under_review' };
  },
);

export const list_my_program_applications = rpc(
  { target_after_id: uuid.null, target_limit: int.default(20) },
  ({ db, me: user_id }, { target_limit }) =>
    db(program_applications)
      .where({ user_id })
      .slice(0, target_limit)
      .map(({ id, status }) => ({ id, status })),
);
