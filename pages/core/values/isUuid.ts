const uuid = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

/** Whether something has the form of the backend's ids; what the page made up itself doesn't. */
export const isUuid = (value: unknown): value is string => typeof value === 'string' && uuid.test(value);
