import { type BackendRequest, jsonBody, type Reply } from '../http/exchange.ts';
import { Refusal } from '../schema.ts';
import type { AuthBody, AuthParts, AuthRoutes } from './authParts.ts';
import { mailRoutes } from './mailRoutes.ts';
import { providerRoutes } from './providerRoutes.ts';
import { sessionRoutes } from './sessionRoutes.ts';
import { userRoutes } from './userRoutes.ts';

/** Answers what the client's `auth` calls. */
export class AuthService {
  readonly #routes: AuthRoutes;

  constructor(parts: AuthParts) {
    this.#routes = { ...sessionRoutes(parts), ...mailRoutes(parts), ...userRoutes(parts), ...providerRoutes(parts) };
  }

  answer(request: BackendRequest): Reply {
    const path = request.path.map(part => (/^[0-9a-f]{8}-[0-9a-f-]{27}$/.test(part) ? ':id' : part)).join('/');
    const route = this.#routes[`${request.method} ${path}`];
    if (!route) throw new Refusal(404, 'not_found', `The local backend has no ${request.method} /auth/v1/${path}.`);
    return route(request, jsonBody(request) as AuthBody);
  }
}
