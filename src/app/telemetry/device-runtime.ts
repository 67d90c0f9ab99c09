declare global {
  // Only some browsers have these properties.
  interface Navigator {
    deviceMemory?: number
    connection?: { effectiveType?: string; downlink?: number; rtt?: number; saveData?: boolean }
  }
  interface Performance {
    memory?: { usedJSHeapSize: number; jsHeapSizeLimit: number }
  }
}

const mebibytes = (bytes: number | undefined) => (bytes === undefined ? null : Math.round(bytes / 1024 / 1024))

export function deviceRuntime(): Record<string, unknown> {
  const { deviceMemory, hardwareConcurrency, connection, onLine } = navigator
  return {
    device_memory_gb: deviceMemory ?? null,
    hardware_concurrency: hardwareConcurrency ?? null,
    connection_type: connection?.effectiveType ?? null,
    connection_downlink_mbps: connection?.downlink ?? null,
    connection_rtt_ms: connection?.rtt ?? null,
    connection_save_data: connection?.saveData ?? null,
    online: onLine,
    visibility: document.visibilityState,
    viewport: `${innerWidth}x${innerHeight}`,
    device_pixel_ratio: devicePixelRatio,
    page_age_s: Math.round(performance.now() / 1000),
    script_memory_used_mb: mebibytes(performance.memory?.usedJSHeapSize),
    script_memory_limit_mb: mebibytes(performance.memory?.jsHeapSizeLimit),
  }
}
