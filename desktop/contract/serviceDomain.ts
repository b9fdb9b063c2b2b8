const build = (import.meta as { env?: { VITE_SERVICE_DOMAIN?: string } }).env;

/** Where the service's public web pages lie. A build may name its own. */
export const serviceDomain = build?.VITE_SERVICE_DOMAIN || 'corvela.example';
