/** The crash-report service's library, set up for this client. Loaded only where an endpoint is configured. */
import {
  addBreadcrumb,
  captureException,
  captureMessage,
  extraErrorDataIntegration,
  init,
  setContext,
  setTags,
  setUser,
} from '@sentry/browser'
import { createCrashFilter, filterBreadcrumb, ignoredFailures, type FilterNeeds } from './crash-filter'

interface CrashClientSettings extends FilterNeeds {
  endpoint: string
  release: string | null
  tags: Record<string, string | number | null>
}

export function startCrashClient({ endpoint, release, tags, ...needs }: CrashClientSettings) {
  const filterEvent = createCrashFilter(needs)
  init({
    dsn: endpoint,
    release: release ?? undefined,
    environment: 'prod',
    initialScope: { tags },
    maxBreadcrumbs: 100,
    normalizeDepth: 6,
    attachStacktrace: false,
    sendClientReports: false, // no counts of dropped events
    enhanceFetchErrorMessages: 'report-only',
    dataCollection: { userInfo: false, cookies: false, httpBodies: [] },
    integrations: (usual) => [
      // `BrowserApiErrors` wraps timers and listeners, which makes errors in other sites' scripts look like ours.
      ...usual.filter(({ name }) => !['BrowserSession', 'BrowserApiErrors'].includes(name)),
      extraErrorDataIntegration({ depth: 4 }),
    ],
    ...ignoredFailures,
    beforeSend: (event, hint) => filterEvent(event, hint.originalException),
    beforeBreadcrumb: filterBreadcrumb,
  })
  return { addBreadcrumb, captureException, captureMessage, setContext, setTags, setUser }
}

export type CrashClient = ReturnType<typeof startCrashClient>
