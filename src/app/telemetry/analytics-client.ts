/**
 * The usage-analytics service's library, set up for this client. Loaded only where a project is configured. Its exact
 * version is pinned in package.json, because other versions may not have the imported file in their `dist`.
 */
import { posthog } from 'posthog-js/dist/module.slim.no-external'
import { factsWithoutSearch } from './without-search'

export function startAnalyticsClient(projectKey: string, apiHost: string) {
  posthog.init(projectKey, {
    api_host: apiHost,
    persistence: 'localStorage', // a cookie would travel with every request of the game
    // The next settings limit what the library collects and loads by itself.
    save_campaign_params: false, // attribution.ts does this, and keeps the first campaign
    autocapture: false,
    capture_pageview: false,
    capture_pageleave: false,
    capture_exceptions: false,
    disable_session_recording: true,
    disable_surveys: true,
    disable_external_dependency_loading: true,
    advanced_disable_flags: true,
    disable_capture_url_hashes: true,
    mask_personal_data_properties: true,
    custom_personal_data_properties: ['token', 'code', 'invite', 'email', 'search', 'redirect'],
    // The library masks `search` in the page's address, but not in the referrer.
    before_send: (event) =>
      event && {
        ...event,
        properties: factsWithoutSearch(event.properties),
        $set_once: event.$set_once && factsWithoutSearch(event.$set_once),
      },
  })
  return posthog
}

export type AnalyticsClient = ReturnType<typeof startAnalyticsClient>
