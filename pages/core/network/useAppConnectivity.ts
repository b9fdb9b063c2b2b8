export type AppConnectivity = 'online' | 'reconnecting' | 'offline';

export declare function useAppConnectivity(): AppConnectivity;
