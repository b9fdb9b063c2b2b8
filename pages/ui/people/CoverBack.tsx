import { IconButton } from '#ui/controls/IconButton.tsx';
import './CoverBack.css';

interface CoverBackProps {
  label: string;
  onClick(): void;
}

/** The way back from a page that begins with its cover. It stands beside the page's `ScrollArea` and goes when the cover goes. */
export const CoverBack = ({ label, onClick }: CoverBackProps) => (
  <IconButton icon="arrowLeft" className="ui-cover-back" label={label} onClick={onClick} />
);
