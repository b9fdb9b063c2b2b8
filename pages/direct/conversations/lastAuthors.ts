import { ask } from '#core/backend/ask.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createLookup } from '#core/state/createLookup.ts';
import { failure } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { DirectConversation } from '../records/directConversation.ts';

interface AuthorRow {
  conversation_id: string;
  author_id: string;
}

const refusal = failure('REQUEST_FAILED', 'The authors of last messages could not be loaded.');

/** A conversation as it stood after its last message. */
export const lastWordOf = ({ id, updatedAt }: Pick<DirectConversation, 'id' | 'updatedAt'>): string =>
  `${id} ${updatedAt}`;

/** Who has written last where nobody has looked yet: the list of conversations tells only the words. */
export const lastAuthors = kept('lastAuthors', () =>
  createLookup(wanted => {
    const places = wanted.map(word => word.split(' ') as [string, string]);
    const findWord = ({ conversation_id }: AuthorRow) => wanted.find(word => word.startsWith(conversation_id)) ?? '';
    return ask(
      serviceBackend.getClient,
      client =>
        client
          .from('direct_messages')
          .select<string, AuthorRow>('conversation_id, author_id')
          .in(
            'conversation_id',
            places.map(([id]) => id),
          )
          .in(
            'created_at',
            places.map(([, time]) => time),
          )
          .is('deleted_at', null),
      refusal,
      rows => rows.map(row => ({ id: findWord(row), authorId: row.author_id })),
    );
  }),
);
