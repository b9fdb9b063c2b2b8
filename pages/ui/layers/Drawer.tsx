import type { ReactNode } from 'react';
import { DialogFrame } from './DialogFrame.tsx';
import './Drawer.css';

interface DrawerProps {
  open: boolean;
  onClose: () => void;
  label: string;
  side?: 'left' | 'right' | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/** An aside that has no room beside the page, and lies over it instead. */
export const Drawer = ({ side = 'right', className = '', ...frame }: DrawerProps) => (
  <DialogFrame {...frame} className={`ui-drawer ui-drawer-${side} ${className}`} />
);
