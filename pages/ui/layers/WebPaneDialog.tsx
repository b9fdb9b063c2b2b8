import { Dialog as Base } from '@base-ui/react/dialog';
import type { ReactNode } from 'react';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { DialogFrame } from './DialogFrame.tsx';
import './WebPaneDialog.css';

interface WebPaneDialogProps {
  label: string;
  onClose: () => void;
  showClose?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** A pane of a narrow window that covers the others for as long as it is rendered. */
export function WebPaneDialog({ label, onClose, showClose = true, className = '', children }: WebPaneDialogProps) {
  const texts = useUiTexts();
  return (
    <DialogFrame open onClose={onClose} label={label} className={`web-pane-dialog ${className}`}>
      {showClose && (
        <header>
          <Base.Title>{label}</Base.Title>
          <IconButton icon="close" label={texts.close} onClick={onClose} />
        </header>
      )}
      {children}
    </DialogFrame>
  );
}
