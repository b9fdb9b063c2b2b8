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
