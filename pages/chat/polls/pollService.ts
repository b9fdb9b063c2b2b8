import type { SupabaseClient } from '@supabase/supabase-js';
import type { PlainResult } from '#core/values/plainResult.ts';
import type { PollDraft } from './pollDraft.ts';
import type { PollRecord } from './pollRecord.ts';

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

export declare const pollService: PollService;
