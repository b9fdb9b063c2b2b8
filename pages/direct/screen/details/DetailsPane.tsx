import type { ReactNode } from 'react';
import { useResponsiveLayout } from '#shell/frame/responsiveLayout.ts';
import { DialogFrame } from '#ui/layers/DialogFrame.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import './DetailsPane.css';

interface DetailsPaneProps {
  label: string;
  onClose(): void;
  children: ReactNode;
}

/** Stands beside a conversation. In a narrow browser there is no room beside it: there it lies above everything. */
export function DetailsPane({ label, onClose, children }: DetailsPaneProps) {
  const layout = useResponsiveLayout();
  if (layout === 'compact' || layout === 'medium') {
    return (
      <DialogFrame open label={label} className="ui-dialog direct-details" onClose={onClose}>
        {children}
      </DialogFrame>
    );
  }
  return (
    <Aside label={label} className="direct-details" onClose={onClose}>
      {children}
    </Aside>
  );
}
