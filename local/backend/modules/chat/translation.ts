import type { Database } from '../../core/database.ts';
import { fn } from '../../core/module.ts';
import { table, text } from '../../core/schema.ts';
import { direct_messages, takesPart } from '../direct/conversations.ts';
import { isReadable, messages } from './messages.ts';

/** Nobody translates here: it knows what a world brings along, and takes everything else for understood. */
export const known_translations = table({ body: text.pk, language: text.pk, from_language: text, translated: text });

interface TranslationRequest {
  scope: 'directMessages' | 'feed' | 'communities';
  sourceId: string;
  targetLanguage: string;
}

export const translate = fn<TranslationRequest>('ai-translate', ({ db, me }, { scope, sourceId, targetLanguage }) => {
  const source = scope === 'directMessages' ? directMessage(db, sourceId, me) : channelMessage(db, sourceId, me);
  if (!source?.body) return Response.json({ code: 'TRANSLATION_INVALID_INPUT' }, { status: 400 });
  const known = db(known_translations).find({ body: source.body, language: targetLanguage });
  return {
    sourceId,
    targetLanguage,
    revision: source.edited_at ?? source.created_at,
    sourceLanguage: known?.from_language ?? targetLanguage,
    text: known?.translated ?? source.body,
    unchanged: !known,
  };
});

function channelMessage(db: Database, id: string, reader: string) {
  return isReadable(db, id, reader) ? db(messages).get(id) : undefined;
}
function directMessage(db: Database, id: string, reader: string) {
  const message = db(direct_messages).get(id);
  return message && takesPart(db, message.conversation_id, reader) ? message : undefined;
}
