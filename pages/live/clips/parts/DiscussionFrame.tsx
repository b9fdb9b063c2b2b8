import type { ReactNode } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './DiscussionFrame.css';

interface DiscussionFrameProps {
  title: string;
  count?: number | undefined;
  onClose: () => void;
  children: ReactNode;
}

export function DiscussionFrame({ title, count, onClose, children }: DiscussionFrameProps) {
  const texts = useUiTexts();
  return (
    <section className="clips-discussion" aria-label={title}>
      <header>
        <h2>
          {title} {count !== undefined && <small>{count}</small>}
        </h2>
        <IconButton icon="close" label={texts.close} onClick={onClose} />
      </header>
      {children}
    </section>
  );
}
