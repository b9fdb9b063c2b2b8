import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { settle } from '#core/backend/settle.ts';
import { createRefresh } from '#core/realtime/createRefresh.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { failure, type ServiceFailure, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import { checkPollDraft, type PollDraft } from './pollDraft.ts';
import { isPollClosed, type PollRecord, readPollRecord } from './pollRecord.ts';

export interface PollService {
  /** Hangs a poll on a message that is stored already. */
  create(poll: PollDraft & { readonly messageId: string }): Promise<ServiceResult<PollRecord>>;
  fetch(pollId: string): Promise<ServiceResult<PollRecord>>;
  /** Takes the poll as the voter sees it. */
  toggleVote(poll: PollRecord, optionId: string): Promise<ServiceResult<PollRecord>>;
  close(poll: PollRecord): Promise<ServiceResult<PollRecord>>;
  /** Costs a realtime channel: only for polls near the view. */
  subscribe(
    poll: Pick<PollRecord, 'id' | 'options'>,
    listener: (poll: PollRecord) => void,
    client?: SupabaseClient,
  ): () => void;
}

interface PollNeeds extends Pick<ServiceBackend, 'getClient'> {
  /** Many vote at once, and the backend is asked only now and then. */
  readonly refreshPause?: number;
}

const refusals = {
  create: failure('POLL_CREATION_FAILED', 'Corvela could not create this poll.'),
  refresh: failure('POLL_REFRESH_FAILED', 'Could not refresh poll results.'),
  vote: failure('POLL_VOTE_FAILED', 'Corvela could not update your vote.'),
  close: failure('POLL_CLOSE_FAILED', 'You cannot close this poll.'),
};

export function createPollService({ getClient, refreshPause = 2_000 }: PollNeeds): PollService {
  /** Polls whose last vote got no answer, also when somebody looked for it: it may count all the same. */
  const unsure = new Set<string>();

  const call = (procedure: string, args: object, failed: ServiceFailure, getAsker = getClient) =>
    ask(getAsker, client => client.rpc(procedure, args), failed, readPollRecord);
  const fetch = (id: string, getAsker?: typeof getClient) =>
    call('get_poll_state', { target_poll_id: id }, refusals.refresh, getAsker);

  async function vote(poll: PollRecord, optionId: string, isAgain = false): Promise<ServiceResult<PollRecord>> {
    const hasVote = ({ options }: PollRecord) =>
      options.some(({ id, votedByCurrentUser }) => id === optionId && votedByCurrentUser);
    if (unsure.has(poll.id)) {
      const current = await fetch(poll.id);
      if (!current.ok) return current;
      unsure.delete(poll.id);
      if (hasVote(current.data) !== hasVote(poll)) return current;
    }
    const args = { target_poll_id: poll.id, target_option_id: optionId };
    const answer = await settle(await call('toggle_poll_vote', args, refusals.vote), async () => {
      const current = await fetch(poll.id);
      return current.ok && hasVote(current.data) !== hasVote(poll) ? current.data : undefined;
    });
    if (!answer.ok) unsure.add(poll.id);
    // A browser may send it twice when a connection breaks off, and the second takes the vote back. So does a vote that
    // was already cast elsewhere.
    const isTakenBack = answer.ok && hasVote(answer.data) === hasVote(poll);
    return isTakenBack && !isAgain ? vote(answer.data, optionId, true) : answer;
  }

  return {
    fetch: id => fetch(id),

    async create({ messageId, ...draft }) {
      const checked = checkPollDraft(draft);
      if (!checked.ok) return checked;
      const { question, options, allowMultiple, closesAt } = checked.data;
      const poll = {
        target_message_id: messageId,
        poll_question: question,
        option_texts: options,
        allow_multiple_choices: allowMultiple,
        poll_closes_at: closesAt ?? null,
      };
      return call('create_poll_atomic', poll, refusals.create);
    },

    async toggleVote(poll, optionId) {
      if (!poll.options.some(option => option.id === optionId)) return failure('NOT_FOUND', 'Poll option not found.');
      if (isPollClosed(poll)) return failure('POLL_CLOSED', 'This poll is closed.');
      return vote(poll, optionId);
    },

    async close(poll) {
      if (poll.closedAt) return { ok: true, data: poll };
      return call('close_poll', { target_poll_id: poll.id }, refusals.close);
    },

    subscribe({ id: pollId }, listener, given) {
      const client = given ?? getClient();
      if (!client) return () => {};
      let isActive = true;
      const refresh = createRefresh(async () => {
        const poll = isActive ? await fetch(pollId, () => client) : undefined;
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

export const pollService = kept('pollService', () => createPollService(serviceBackend));
