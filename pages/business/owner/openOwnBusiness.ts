import type { Shell } from '#shell/kernel/shell.ts';
import { accountCenterLinks } from '#shell/links/accountCenterLinks.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { hasNoBusiness, ownBusinesses } from './ownBusinesses.ts';

/** Leads to the businesses that somebody runs. Who has none can apply for one; the workspace says why nobody knows. */
export const openOwnBusiness = ({ navigation, use }: Shell) =>
  hasNoBusiness(use(ownBusinesses).getSnapshot())
    ? openOutside(accountCenterLinks.businessApply)
    : navigation.open('businessOwner');
