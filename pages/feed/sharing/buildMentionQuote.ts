import { parseMentions } from '#core/messaging/mentions.ts';

interface QuoteSource {
  readonly authorName?: string | undefined;
  readonly communityName?: string | undefined;
  readonly channelName?: string | undefined;
}

/** Somebody's words as they can be passed on anywhere, with where they come from. */
export function buildMentionQuote(body: string, { authorName, communityName, channelName }: QuoteSource): string {
  const source = [authorName, communityName, channelName && `#${channelName}`].filter(Boolean).join(' · ');
  const lines = withoutCall(body).trim().split('\n');
  return [...lines.map(line => `> ${line}`), `— ${source}`].join('\n');
}

/** Whoever passes on "@everyone" means the words: it would call all people of the place where they are quoted. */
const withoutCall = (body: string): string =>
  parseMentions(body)
    .filter(({ kind }) => kind !== 'handle')
    .reduceRight((text, { start }) => text.slice(0, start) + text.slice(start + 1), body);
