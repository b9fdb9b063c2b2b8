import { type ReactNode, useEffect, useRef } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import './DeskPane.css';

interface DeskPaneProps {
  title: string;
  /** What can be done about it. */
  foot?: ReactNode;
  /** What the button says to those who hear it. */
  closeLabel?: string | undefined;
  onClose: () => void;
  children: ReactNode;
}

/** One record, beside the list of the desk from which it was opened. */
export function DeskPane({ title, foot, closeLabel, onClose, children }: DeskPaneProps) {
  const texts = useUiTexts();
  const heading = useRef<HTMLHeadingElement>(null);
  useEffect(() => heading.current?.focus(), []);
  return (
    <Aside className="operator-pane" label={title} onClose={onClose}>
      <header>
        <h2 ref={heading} tabIndex={-1}>
          {/* Names that are written without a space can break at their dots. */}
          <bdi>{title.replaceAll('.', '.\u200B')}</bdi>
        </h2>
        <IconButton icon="close" label={closeLabel ?? texts.close} onClick={onClose} />
      </header>
      <ScrollArea>{children}</ScrollArea>
      {foot && <footer>{foot}</footer>}
    </Aside>
  );
}
