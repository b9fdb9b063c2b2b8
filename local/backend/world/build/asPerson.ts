import type { Ctx, Services } from '../../core/module.ts';

/** Lets a world do through a procedure what one of its people would have done. */
export function asPerson(services: Services, user: string): Ctx {
  return { ...services, uid: user, me: user, session: null, claims: {}, headers: {} };
}
