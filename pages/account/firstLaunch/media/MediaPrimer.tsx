import type { ReactNode } from 'react';

interface MediaPrimerProps {
  title: string;
  text: string;
  /** Something is in the way; otherwise people only have to be asked. */
  isBroken?: boolean;
  children?: ReactNode;
}

/** Stands in place of the devices until there are some to choose from. */
export const MediaPrimer = ({ title, text, isBroken = false, children }: MediaPrimerProps) => (
  <div className="account-media-primer" data-broken={isBroken}>
    <p role="status">
      <b>{title}</b>
      {text}
    </p>
    {children}
  </div>
);
