import type { ReactNode } from 'react';

interface LinkOnlyPreviewProps {
  body: string;
  /** Also for a link among other words. */
  allowInline?: boolean | undefined;
}

/** The card of the person, community, event or message that a text links to. It keeps its place while it loads. */
export declare function LinkOnlyPreview(props: LinkOnlyPreviewProps): ReactNode;
