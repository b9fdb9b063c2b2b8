import { deepLinkService } from '#shell/links/deepLinkService.ts';
import './links.css';

interface InAppChipProps {
  url: string;
  /** The address as it was written. */
  children: string;
}

/** A link to a place in the application. */
export const InAppChip = ({ url, children }: InAppChipProps) => (
  <a
    className="chat-link"
    href={url}
    onClick={event => {
      event.preventDefault();
      event.stopPropagation();
      deepLinkService.handleDeepLink(url);
    }}
  >
    {children}
  </a>
);
