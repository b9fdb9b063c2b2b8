import { Fragment, type ReactNode } from 'react';
import { EmojiText } from '../emoji/EmojiText.tsx';
import { renderBodyLinks } from './renderBodyLinks.tsx';

/** Draws a text that names nobody: its words, links and emojis, with a `communityId` also those of the community. */
export const renderLinkedText = (text: string, key?: string, communityId?: string): ReactNode => (
  <Fragment key={key}>
    {renderBodyLinks(text, (plain, key) => (
      <EmojiText key={key} text={plain} communityId={communityId} />
    ))}
  </Fragment>
);
