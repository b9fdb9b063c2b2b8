import { Fragment, type ReactNode } from 'react';
import { EmojiText } from '../emoji/EmojiText.tsx';
import { renderBodyLinks } from './renderBodyLinks.tsx';

/** Marks that make all that follows run backwards. Languages that run from right to left need none. */
const forcedDirection = /[\u202d\u202e]/g;

/** Draws a text that names nobody: its words, links and emojis, with a `communityId` also those of the community. */
export const renderLinkedText = (text: string, key?: string, communityId?: string): ReactNode => (
  <Fragment key={key}>
    {renderBodyLinks(text, (plain, key) => (
      <EmojiText key={key} text={plain.replaceAll(forcedDirection, '')} communityId={communityId} />
    ))}
  </Fragment>
);
