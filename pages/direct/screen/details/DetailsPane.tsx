import type { ReactNode } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useResponsiveLayout } from '#shell/frame/responsiveLayout.ts';
import { DialogFrame } from '#ui/layers/DialogFrame.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import { hasRoomForDetails } from './hasRoomForDetails.ts';
import './DetailsPane.css';

interface DetailsPaneProps {
  label: string;
  onClose(): void;
  children: ReactNode;
}

/**
 * Stands beside a conversation, where Escape leaves it alone as long as there is room. In a narrow browser there is none:
 * there it lies above everything.
 */
export function DetailsPane({ label, onClose, children }: DetailsPaneProps) {
  const layout = useResponsiveLayout();
  const hasRoom = useStoreValue(hasRoomForDetails);
  if (layout === 'compact' || layout === 'medium') {
    return (
      <DialogFrame open label={label} className="ui-dialog direct-details" onClose={onClose}>
        {children}
      </DialogFrame>
    );
  }
  return (
    <Aside label={label} className="direct-details" onClose={hasRoom ? undefined : onClose}>
      {children}
    </Aside>
  );
}
