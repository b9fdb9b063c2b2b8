import { Fragment, type ReactNode } from 'react';
import { renderBodyLinks } from './renderBodyLinks.tsx';

/** Draws a text that names nobody: its words and its links. */
export const renderLinkedText = (text: string, key?: string): ReactNode => (
  <Fragment key={key}>{renderBodyLinks(text, plain => plain)}</Fragment>
);
