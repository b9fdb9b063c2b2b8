import { accountCenterLinks } from '../links/accountCenterLinks.ts';
import { openOutside } from '../links/openOutside.ts';
import { systemText } from './systemText.ts';

/** The way on after refusals that people can only mend in the account center. */
export const accountCenterAction = () => ({
  label: systemText('secretEmail.openAccount'),
  onSelect: () => void openOutside(accountCenterLinks.manageAccount),
});
