import type { Fresh } from '#business/contract/businessCalls.ts';
import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type Field, id, one, optional, readable, record, text, type ValueOf } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { moment } from '../laneRecords.ts';
import { takeVerdict, verdict } from '../parts/takeVerdict.ts';

const most = 50;
const isScore = (value: unknown): value is number => typeof value === 'number' && value >= 0 && value <= 1;

/** How sure the machine was, of those things for which it says so. */
const scores: Field<readonly number[]> = value =>
  Array.isArray(value) ? value.map(flag => (isRecord(flag) ? flag.score : undefined)).filter(isScore) : [];

const observation = record({
  id,
  surface: text(100),
  /** What the text belongs to. */
  resourceId: optional(text(200)),
  createdAt: moment,
  flags: scores,
  reviewStatus: one('unreviewed', 'confirmed', 'dismissed'),
  appealStatus: readable(one('open', 'accepted', 'denied'), 'none'),
  /** Why the author thinks that it was wrong. */
  appealReason: optional(text(500)),
});
/** Something that people wrote and the automatic moderation noticed. */
export type Observation = ValueOf<typeof observation>;

const evidence = record({ kind: one('text', 'reference'), excerpt: optional(text(10_000)) });

/** Those that can be read. */
const observations = (reply: unknown): readonly Observation[] | undefined =>
  Array.isArray(reply) ? reply.flatMap(one => readReply(observation, one) ?? []) : undefined;

const unreadable = failure('INVALID_RESPONSE', 'A reply about the automatic moderation could not be used.');
/** In milliseconds. */
const life = 30_000;

/** What operators make of what the automatic moderation notices, and of what people say against that. */
function createShadowModeration({ getClient }: Pick<ServiceBackend, 'getClient'>, { now } = serverClock) {
  const decide = async (procedure: string, args: object): Promise<ServiceResult> =>
    takeVerdict(
      await ask(
        getClient,
        client => client.rpc(procedure, args),
        unreadable,
        reply => verdict(reply, 'reply'),
      ),
    );

  const readQueue = () =>
    ask(
      getClient,
      client => client.rpc('list_shadow_moderation_queue_v1', { target_limit: most }),
      unreadable,
      observations,
    );

  return {
    /** What nobody has looked at yet, and what people object to. */
    async list(): Promise<ServiceResult<Fresh<readonly Observation[]>>> {
      const until = now() + life;
      const answer = await readQueue();
      if (!answer.ok) return answer;
      const data = answer.data.filter(one => one.reviewStatus === 'unreviewed' || one.appealStatus === 'open');
      return { ok: true, data: { data, until } };
    },

    /** One of them also once it is decided, as long as the backend names it. */
    async find(id: string): Promise<ServiceResult<Observation | undefined>> {
      const answer = await readQueue();
      return answer.ok ? { ok: true, data: answer.data.find(one => one.id === id) } : answer;
    },

    /** What was written; null when it can only be read where it stands. */
    async readText(target_observation_id: string): Promise<ServiceResult<string | null>> {
      const answer = await ask(
        getClient,
        client => client.rpc('read_shadow_moderation_evidence_v1', { target_observation_id }),
        unreadable,
        reply => readReply(evidence, reply),
      );
      return answer.ok ? { ok: true, data: answer.data.excerpt } : answer;
    },

    review: (target_observation_id: string, target_decision: 'confirmed' | 'dismissed', target_reason: string) =>
      decide('review_shadow_moderation_v1', { target_observation_id, target_decision, target_reason }),

    answerAppeal: (target_observation_id: string, target_outcome: 'accepted' | 'denied', target_reason: string) =>
      decide('resolve_shadow_moderation_appeal_v1', { target_observation_id, target_outcome, target_reason }),
  };
}

export const shadowModeration = createShadowModeration(serviceBackend);
