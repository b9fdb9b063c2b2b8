/**
 * Sends the page's calls of serverless functions through the host, once per window and before its first request.
 * False where they go straight to the network: in pages that were not loaded from a file or have no host.
 */
export declare function edgeFunctionBridge(page: Window, backendUrl: string): boolean;
