import { rpc } from '../../core/module.ts';
import { currentTime, fail } from '../../core/schema.ts';
import { sources } from './operationReads.ts';
import { madeForOperator, permissionsOf } from './operators.ts';

/** Every list that there is meant to be, and the place in the center where it is read. */
const places = {
  support: 'support',
  roles: 'rolesPermissions',
  flags: 'featureFlags',
  audit: 'auditLogs',
  exports: 'reportsExports',
};
const everywhere = [{ kind: 'global' }];

/** What an operator may read. */
export const get_root_operations_entry_v2 = rpc({}, ctx => {
  const held = permissionsOf(ctx.db, ctx.me);
  if (!held.size) fail('FORBIDDEN', '42501');
  const described = Object.entries(places).map(([name, route]) => {
    const source = sources.get(name);
    const isAllowed = source !== undefined && held.has(source.permission);
    const features = [
      'list',
      'counts',
      ...(source?.describe ? ['detail'] : []),
      ...(name === 'support' ? ['search'] : []),
    ];
    return {
      source: name,
      route,
      permission: source?.permission ?? `${name}.read`,
      availability: source ? 'ready' : 'unavailable',
      access: isAllowed ? 'allowed' : 'forbidden',
      scopes: isAllowed ? everywhere : [],
      searchScopes: isAllowed && name === 'support' ? everywhere : [],
      features: isAllowed ? features : [],
      reason: isAllowed ? null : source ? 'FORBIDDEN' : 'SOURCE_CONTRACT_UNAVAILABLE',
    };
  });
  return {
    schemaVersion: 2,
    ...madeForOperator(ctx),
    sources: described,
    preferredSource: described.find(({ access }) => access === 'allowed')?.source ?? null,
    grants: [...held].map(permission => ({ permission, scopes: everywhere })),
  };
});

/** The numbers of the overview: of which list, and what they are called there. */
const metrics = {
  supportTotal: ['support', 'total'],
  supportOpen: ['support', 'open'],
  supportPending: ['support', 'pending'],
  rolesTotal: ['roles', 'total'],
  flagsTotal: ['flags', 'total'],
  auditEvents24h: ['audit', 'events24h'],
  exportsVisibleTotal: ['exports', 'total'],
} as const;

export const get_root_operations_overview_v2 = rpc({}, ctx => {
  const held = permissionsOf(ctx.db, ctx.me);
  if (!held.size) fail('FORBIDDEN', '42501');
  const counted = Object.entries(metrics).map(([key, [name, count]]) => {
    const source = sources.get(name);
    if (!source) return [key, { available: false, reason: 'SOURCE_CONTRACT_UNAVAILABLE' }];
    if (!held.has(source.permission)) return [key, { available: false, reason: 'FORBIDDEN' }];
    const value = String(source.count(ctx.db, ctx.me)[count]);
    return [key, { available: true, value, source: name, checkedAt: currentTime() }];
  });
  return { schemaVersion: 2, ...madeForOperator(ctx), data: { metrics: Object.fromEntries(counted) } };
});
