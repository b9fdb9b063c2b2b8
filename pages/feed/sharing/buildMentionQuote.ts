interface QuoteSource {
  readonly authorName?: string | undefined;
  readonly communityName?: string | undefined;
  readonly channelName?: string | undefined;
}

/** Somebody's words as they can be passed on anywhere, with where they come from. */
export function buildMentionQuote(body: string, { authorName, communityName, channelName }: QuoteSource): string {
  const source = [authorName, communityName, channelName && `#${channelName}`].filter(Boolean).join(' · ');
  const lines = body.trim().split('\n');
  return [...lines.map(line => `> ${line}`), `— ${source}`].join('\n');
}
