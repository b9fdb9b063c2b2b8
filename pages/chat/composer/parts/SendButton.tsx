import { IconButton, type IconButtonProps } from '#ui/controls/IconButton.tsx';
import { iconRegistry } from '#ui/icons/iconRegistry.ts';
import './SendButton.css';

/** Filled only when there is something to send. */
export const SendButton = (props: Omit<IconButtonProps, 'icon'>) => (
  <IconButton {...props} className="send-button" icon={iconRegistry.messageComposer.send} filled />
);
