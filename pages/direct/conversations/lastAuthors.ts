import type { SupabaseClient } from '@supabase/supabase-js';
import { wordsForFiles } from '#chat/text/nameFiles.ts';
import { ask } from '#core/backend/ask.ts';
import { readByIds } from '#core/backend/bulkReads.ts';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { createLookup } from '#core/state/createLookup.ts';
import { failure } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { DirectConversation } from '../records/directConversation.ts';

interface MessageRow {
  id: string;
  conversation_id: string;
  author_id: string;
  body: string;
}
interface FileRow {
  message_id: string;
  mime_type: string;
}

export interface LastWord {
  readonly id: string;
  readonly authorId: string;
  /** Of a message that is all pictures or films. */
  readonly files?: readonly { readonly type: string }[] | undefined;
}

const { getClient } = serviceBackend;
const refusal = failure('REQUEST_FAILED', 'The last messages of conversations could not be loaded.');

/** A conversation as it stood after its last message. When that is deleted, only the words tell that it is another one. */
export const lastWordOf = ({ id, updatedAt, lastMessagePreview }: DirectConversation): string =>
  `${id} ${updatedAt} ${lastMessagePreview}`;

/** Who has written last where nobody has looked yet, and whether it is a film: the list of conversations tells only words. */
export const lastAuthors = kept('lastAuthors', () =>
  createLookup<LastWord>(async wanted => {
    const places = wanted.map(word => word.split(' ') as [string, string]);
    const findWord = ({ conversation_id }: MessageRow) => wanted.find(word => word.startsWith(conversation_id)) ?? '';
    const ids = places.map(([id]) => id);
    const times = places.map(([, time]) => time);
    const latest = await readMessages(rows => rows.in('conversation_id', ids).in('created_at', times));
    if (!latest.ok) return latest;
    const messages = [...latest.data];
    // Where that one is deleted, the list shows what was said before it.
    const others = ids.filter(id => !messages.some(row => row.conversation_id === id));
    const earlier = await Promise.all(
      others.map(id =>
        readMessages(rows => rows.eq('conversation_id', id).order('created_at', { ascending: false }).limit(1)),
      ),
    );
    for (const answer of earlier) {
      if (!answer.ok) return answer;
      messages.push(...answer.data);
    }
    const files = await readFiles(messages.filter(({ body }) => wordsForFiles.test(body)));
    return {
      ok: true,
      data: messages.map(row => ({ id: findWord(row), authorId: row.author_id, files: files.get(row.id) })),
    };
  }),
);

const selectMessages = (client: SupabaseClient) =>
  client
    .from('direct_messages')
    .select<string, MessageRow>('id, conversation_id, author_id, body')
    .is('deleted_at', null);

type Messages = ReturnType<typeof selectMessages>;

const readMessages = (narrow: (rows: Messages) => PromiseLike<Awaited<Messages>>) =>
  ask(getClient, client => narrow(selectMessages(client)), refusal);

async function readFiles(messages: readonly MessageRow[]) {
  const { data } = await readByIds<FileRow>(
    messages.map(({ id }) => id),
    ids => getClient()!.from('direct_message_attachments').select('message_id, mime_type').in('message_id', ids),
  );
  const files = data.map(({ message_id, mime_type }) => ({ message_id, type: mime_type.split('/')[0]! }));
  return Map.groupBy(files, file => file.message_id);
}
