/** Whether an address names a server on this machine, which needs no encryption. */
export const isLoopback = ({ protocol, hostname }: Pick<URL, 'protocol' | 'hostname'>): boolean =>
  protocol === 'http:' && ['127.0.0.1', 'localhost'].includes(hostname);
