/** What each part knows of the others: only one of them works at a time. */
export interface ActionPart {
  readonly isBusy: boolean;
  readonly isBlocked: boolean;
  run(work: () => Promise<void>): Promise<void>;
}
