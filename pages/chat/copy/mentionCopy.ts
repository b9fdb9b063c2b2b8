export interface MentionCopy {
  /** Names the list of people that one may mention. */
  readonly listbox: string;
  readonly friend: string;
  /** Stands below the list where not everybody hears of a mention. */
  readonly wontNotify: string;
  member(communityName: string): string;
  /** Why a person won't hear of being mentioned; nothing for a code that nobody knows. */
  note(code: string, communityName?: string): string | undefined;
  mentionedYou(name: string): string;
}

export declare function mentionCopy(language: unknown): MentionCopy;
