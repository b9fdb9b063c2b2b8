import { type ReactNode, useEffect, useRef } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './ApplicationPane.css';

interface ApplicationPaneProps {
  title: string;
  /** Where it is decided. */
  foot?: ReactNode;
  onClose: () => void;
  children: ReactNode;
}

/** One application, beside the list that it was opened from. */
export function ApplicationPane({ title, foot, onClose, children }: ApplicationPaneProps) {
  const texts = useUiTexts();
  const heading = useRef<HTMLHeadingElement>(null);
  useEffect(() => heading.current?.focus(), []);
  return (
    <Aside className="operator-application" label={title} onClose={onClose}>
      <header>
        <h2 ref={heading} tabIndex={-1}>
          {title}
        </h2>
        <IconButton icon="close" label={texts.close} onClick={onClose} />
      </header>
      <ScrollArea>{children}</ScrollArea>
      {foot}
    </Aside>
  );
}
