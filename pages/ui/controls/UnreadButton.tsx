import { useUiTexts } from '../surroundings/uiSurroundings.ts';
import { Dot } from './Count.tsx';
import { IconButton, type IconButtonProps } from './IconButton.tsx';
import './UnreadButton.css';

interface UnreadButtonProps extends IconButtonProps {
  unread: boolean;
}

/** Leads to something unread, and says so with the words and the mark of unread places. */
export function UnreadButton({ unread, label, ...rest }: UnreadButtonProps) {
  const texts = useUiTexts();
  return (
    <span className="ui-unread-button">
      <IconButton {...rest} label={unread ? `${label}, ${texts.unread}` : label} />
      {unread && <Dot />}
    </span>
  );
}
