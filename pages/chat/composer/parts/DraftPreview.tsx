import { useDeferredValue } from 'react';
import { ExternalLinkPreview } from '../../body/ExternalLinkPreview.tsx';
import type { useChannelMessage } from '../writing/useChannelMessage.ts';

interface DraftPreviewProps {
  message: Pick<ReturnType<typeof useChannelMessage>, 'text' | 'hidesPreviewOf' | 'removePreviewOf'>;
}

/** The card of the page that the text links to. It waits until the key is on the screen, and so draws by itself. */
export function DraftPreview({ message }: DraftPreviewProps) {
  const text = useDeferredValue(message.text);
  return (
    <ExternalLinkPreview
      body={text}
      composing
      suppressed={message.hidesPreviewOf(text)}
      onRemove={({ url }) => message.removePreviewOf(url)}
    />
  );
}
