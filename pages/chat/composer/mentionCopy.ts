import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

export interface MentionCopy {
  /** Names the list of people that one may mention. */
  readonly listbox: string;
  readonly friend: string;
  /** Whom "@everyone" calls. */
  readonly everyone: string;
  /** Stands below the list where not everybody hears of a mention. */
  readonly wontNotify: string;
  /** Stands beside a person who comes with a note code: each code is another reason for the same. */
  readonly notNotified: string;
  member(communityName: string): string;
  mentionedYou(name: string): string;
}

const texts = createTextGroup('messaging', 'mention');

export function mentionCopy(language: unknown): MentionCopy {
  const { listbox, friend, everyone, wontNotify, notNotified, member, mentionedYou } = texts(language);
  return {
    listbox,
    friend,
    everyone,
    wontNotify,
    notNotified,
    member: community => member({ community }),
    mentionedYou: name => mentionedYou({ name }),
  };
}
