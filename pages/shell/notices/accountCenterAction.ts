import { accountCenterLinks } from '../links/accountCenterLinks.ts';
import { externalLinkService } from '../links/externalLinkService.ts';
import { systemText } from './systemText.ts';

/** The way on after refusals that people can only mend in the account center. */
export const accountCenterAction = () => ({
  label: systemText('secretEmail.openAccount'),
  onSelect: () => void externalLinkService.openExternalUrl(accountCenterLinks.manageAccount),
});
