/*
 * Registers what the roles add to the program: a dialog for a member's roles that other features
 * can ask for, and two sections of the community management. The numbers given to add are 20 for
 * roles and 30 for members. Titles and descriptions are functions of the locale, so they are
 * translated when they are asked for.
 */
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { provide } from '#shell/kernel/service.ts';
import { add } from '#shell/kernel/slot.ts';
import { managementSections } from '../management/managementSection.ts';
import { memberRolesDialog } from '../menus/menuServices.ts';

export const feature: Feature = {
  name: 'community roles',
  provides: [
    provide(memberRolesDialog, async () => (await import('./assignment/MemberRolesHost.tsx')).MemberRolesHost),
  ],
  adds: [
    add(managementSections, 20, {
      id: 'roles',
      group: 'structure',
      icon: 'shield',
      title: locale => createTranslator('common', locale)('communityAdmin.roles'),
      description: locale => createTranslator('community', locale)('roleSection.rolesDescription'),
      permission: 'manageRoles',
      // The import stands inside the function, so the section's code is fetched when load is
      // called and not when the feature is registered.
      load: async () => (await import('./sections/CommunityRolesSection.tsx')).CommunityRolesSection,
    }),
    add(managementSections, 30, {
      id: 'members',
      group: 'structure',
      icon: 'users',
      title: locale => createTranslator('common', locale)('communityAdmin.members'),
      description: locale => createTranslator('community', locale)('roleSection.memberRolesDescription'),
      permission: ['manageRoles', 'manageMembers'],
      load: async () => (await import('./sections/CommunityMemberRolesSection.tsx')).CommunityMemberRolesSection,
    }),
  ],
};
