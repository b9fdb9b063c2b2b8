import type { ReactNode } from 'react';
import type { ExternalLinkTarget } from '../links/externalLinks.ts';

interface ExternalLinkPreviewProps {
  body: string;
  compact?: boolean | undefined;
  /** In a draft: the card leads nowhere, and comes as soon as the writer pauses. */
  composing?: boolean | undefined;
  /** The writer has removed the card. */
  suppressed?: boolean | undefined;
  /** The body already shows the address, so without a card there is nothing to add. */
  inlineChip?: boolean | undefined;
  /** Also for an address among other words. */
  allowInline?: boolean | undefined;
  onRemove?: ((target: ExternalLinkTarget) => void) | undefined;
}

/** The card of the page that a text links to. It keeps its place while it loads. */
export declare function ExternalLinkPreview(props: ExternalLinkPreviewProps): ReactNode;
