import { Fragment, type ReactNode } from 'react';
import { EmojiText } from '../emoji/EmojiText.tsx';
import { ChannelLink } from './chips/ChannelLink.tsx';
import { renderBodyLinks } from './renderBodyLinks.tsx';

/** Marks that make all that follows run backwards. Languages that run from right to left need none. */
const forcedDirection = /[\u202d\u202e]/g;

/** Draws a text that names nobody: its words, links and emojis, with a `communityId` also what the community has. */
export const renderLinkedText = (text: string, key?: string, communityId?: string): ReactNode => (
  <Fragment key={key}>
    {renderBodyLinks(text, (plain, key) => (
      <Fragment key={key}>{renderWords(plain.replaceAll(forcedDirection, ''), communityId)}</Fragment>
    ))}
  </Fragment>
);

/** With its sign, as people write it. */
const channelName = /(?<![\w#&/])#([a-z0-9][a-z0-9_-]*)/g;

function renderWords(text: string, communityId: string | undefined): ReactNode {
  if (!communityId || !text.includes('#')) return <EmojiText text={text} communityId={communityId} />;
  let end = 0;
  const named = Array.from(text.matchAll(channelName), ({ 0: written, 1: name = '', index }) => {
    const before = text.slice(end, index);
    end = index + written.length;
    return (
      <Fragment key={index}>
        {before && <EmojiText text={before} communityId={communityId} />}
        <ChannelLink communityId={communityId} name={name} />
      </Fragment>
    );
  });
  return (
    <>
      {named}
      <EmojiText text={text.slice(end)} communityId={communityId} />
    </>
  );
}
