import type { SupabaseClient } from '@supabase/supabase-js';
import { readUserId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { type PlainResult, refusal } from '#core/values/plainResult.ts';
import { checkPollDraft, type PollDraft } from './pollDraft.ts';
import { isPollClosed, type PollRecord, readPollRecord } from './pollRecord.ts';
import { applyVote } from './voting/applyVote.ts';
import { createRefresh } from './voting/createRefresh.ts';

export interface PollService {
  /** Hangs a poll on a message that is stored already. */
  create(poll: PollDraft & { readonly messageId: string }): Promise<PlainResult<PollRecord>>;
  fetch(pollId: string): Promise<PlainResult<PollRecord>>;
  /** Takes the poll as the voter sees it. */
  toggleVote(poll: PollRecord, optionId: string, userId: string): Promise<PlainResult<PollRecord>>;
  close(poll: PollRecord): Promise<PlainResult<PollRecord>>;
  /** Costs a realtime channel: only for polls near the view. */
  subscribe(pollId: string, listener: (poll: PollRecord) => void, client?: SupabaseClient): () => void;
}

interface PollNeeds extends Pick<ServiceBackend, 'getClient' | 'isDemo'> {
  /** Removed votes of all polls reach every listener, so that a poll would ask the backend without end. */
  readonly refreshPause?: number;
}

export function createPollService({ getClient, isDemo, refreshPause = 2_000 }: PollNeeds): PollService {
  /** Polls whose last vote got no answer: it may count all the same. */
  const unsure = new Set<string>();

  async function fetch(pollId: string, client = getClient()): Promise<PlainResult<PollRecord>> {
    if (!client) return refusal('Poll results are unavailable.');
    return ask(client, 'get_poll_state', { target_poll_id: pollId }, 'Could not refresh poll results.');
  }

  async function vote(client: SupabaseClient, poll: PollRecord, optionId: string): Promise<PlainResult<PollRecord>> {
    const hasVote = ({ options }: PollRecord) =>
      options.some(({ id, votedByCurrentUser }) => id === optionId && votedByCurrentUser);
    if (unsure.has(poll.id)) {
      const current = await fetch(poll.id, client);
      if (!current.ok) return voteFailed;
      unsure.delete(poll.id);
      if (hasVote(current.data) !== hasVote(poll)) return current;
    }
    const args = { target_poll_id: poll.id, target_option_id: optionId };
    const answer = await ask(client, 'toggle_poll_vote', args, voteFailed.message);
    if (!answer.ok) unsure.add(poll.id);
    return answer;
  }

  return {
    fetch: pollId => fetch(pollId),

    async create({ messageId, ...draft }) {
      const checked = checkPollDraft(draft);
      if (!checked.ok) return checked;
      const { question, options, allowMultiple, closesAt } = checked.data;
      if (isDemo) return { ok: true, data: createDemoPoll(messageId, checked.data) };
      const client = getClient();
      if (!client) return refusal('Poll creation is unavailable.');
      const poll = {
        target_message_id: messageId,
        poll_question: question,
        option_texts: options,
        allow_multiple_choices: allowMultiple,
        poll_closes_at: closesAt ?? null,
      };
      return ask(client, 'create_poll_atomic', poll, 'Corvela could not create this poll.');
    },

    async toggleVote(poll, optionId, userId) {
      if (!poll.options.some(option => option.id === optionId)) return refusal('Poll option not found.');
      if (isPollClosed(poll)) return refusal('This poll is closed.');
      if (isDemo) return { ok: true, data: applyVote(poll, optionId) };
      const client = getClient();
      if (!client) return refusal('Voting is unavailable.');
      if ((await readUserId(client)) !== userId) return refusal('Sign in again before voting.');
      return vote(client, poll, optionId);
    },

    async close(poll) {
      if (poll.closedAt) return { ok: true, data: poll };
      if (isDemo) return { ok: true, data: { ...poll, closedAt: new Date().toISOString() } };
      const client = getClient();
      if (!client) return refusal('Poll closing is unavailable.');
      return ask(client, 'close_poll', { target_poll_id: poll.id }, 'You cannot close this poll.');
    },

    subscribe(pollId, listener, given) {
      const client = given ?? (isDemo ? null : getClient());
      if (!client) return () => {};
      let isActive = true;
      const refresh = createRefresh(async () => {
        const poll = isActive ? await fetch(pollId, client) : undefined;
        if (poll?.ok && isActive) listener(poll.data);
      }, refreshPause);
      const votes = { event: '*', schema: 'public', table: 'poll_votes', filter: `poll_id=eq.${pollId}` } as const;
      const changes = { event: 'UPDATE', schema: 'public', table: 'polls', filter: `id=eq.${pollId}` } as const;
      const leave = uniqueRealtimeSubscription(
        client,
        'poll',
        pollId,
        channel => channel.on('postgres_changes', votes, refresh).on('postgres_changes', changes, refresh),
        { onJoined: (_, isReturn) => isReturn && refresh() },
      );
      return () => {
        isActive = false;
        leave();
      };
    },
  };
}

export const pollService = createPollService(serviceBackend);

const voteFailed = refusal('Corvela could not update your vote.');

async function ask(
  client: SupabaseClient,
  procedure: string,
  args: object,
  failure: string,
): Promise<PlainResult<PollRecord>> {
  const { data, error } = await client.rpc(procedure, args);
  const poll = error ? undefined : readPollRecord(data);
  return poll ? { ok: true, data: poll } : refusal(failure);
}

function createDemoPoll(messageId: string, { closesAt, options, ...draft }: PollDraft): PollRecord {
  const id = `poll-${crypto.randomUUID()}`;
  return {
    ...draft,
    ...(closesAt && { closesAt }),
    id,
    messageId,
    createdAt: new Date().toISOString(),
    options: options.map((text, position) => ({
      id: `${id}-option-${position}`,
      text,
      position,
      voteCount: 0,
      votedByCurrentUser: false,
    })),
  };
}
