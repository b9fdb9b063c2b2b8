import { Dialog as Base } from '@base-ui/react/dialog';
import { type MouseEvent, type ReactNode, useState } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { DialogFrame } from './DialogFrame.tsx';
import './Dialog.css';
import './PlacesDialog.css';

interface PlacesDialogProps {
  title: string;
  onClose: () => void;
  /** Shown in place of the title: what the places belong to. */
  face?: ReactNode;
  /** Above the places, such as a search. */
  tools?: ReactNode;
  /** A `PathNav` whose next surface is "raised". */
  places: ReactNode;
  /** Tells the place that is shown from others in every language: another one begins at its top. */
  place: string;
  /** The name of that place, and a sentence about it. */
  heading: string;
  description?: ReactNode;
  className?: string | undefined;
  contentClassName?: string | undefined;
  children: ReactNode;
}

/** A large dialog that holds several places: their names in a column, and the chosen one beside it. */
export function PlacesDialog(props: PlacesDialogProps) {
  const {
    title,
    face,
    onClose,
    tools,
    places,
    place,
    heading,
    description,
    className = '',
    contentClassName,
    children,
  } = props;
  const texts = useUiTexts();
  // A narrow window has room for one of the two.
  const [isChoosing, setChoosing] = useState(false);
  const endChoosing = ({ target }: MouseEvent) => {
    if (target instanceof Element && target.closest('[data-arrow-stop]')) setChoosing(false);
  };
  return (
    <DialogFrame open onClose={onClose} className={`ui-dialog ui-places-dialog ${className}`}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: the entries are buttons */}
      <div className="ui-places-dialog-side" data-shown={isChoosing} onClick={endChoosing}>
        {face}
        <Base.Title hidden={face !== undefined}>{title}</Base.Title>
        {tools}
        {places}
      </div>
      <div className="ui-places-dialog-place">
        <header>
          <IconButton icon="arrowLeft" label={title} onClick={() => setChoosing(true)} />
          <h2>{heading}</h2>
          {description && <p>{description}</p>}
        </header>
        <ScrollArea key={place} className={contentClassName} label={heading}>
          {children}
        </ScrollArea>
      </div>
      <IconButton className="ui-dialog-close modal-close" icon="close" label={texts.close} onClick={onClose} />
    </DialogFrame>
  );
}
