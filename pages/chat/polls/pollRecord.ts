export interface PollOption {
  readonly id: string;
  readonly text: string;
  readonly position: number;
  readonly voteCount: number;
  readonly votedByCurrentUser: boolean;
}

export interface PollRecord {
  readonly id: string;
  readonly messageId: string;
  readonly question: string;
  readonly allowMultiple: boolean;
  readonly closesAt?: string;
  readonly closedAt?: string;
  readonly createdAt: string;
  readonly options: readonly PollOption[];
}

/** A closing time ends a poll without anybody closing it. */
export const isPollClosed = ({ closedAt, closesAt }: PollRecord, now = Date.now()): boolean =>
  closedAt !== undefined || (closesAt !== undefined && Date.parse(closesAt) <= now);

/** The poll in an answer of the backend, as far as it can be read. */
export declare function readPollRecord(value: unknown): PollRecord | undefined;
