export const PAGE_SIZE = 50

export const pageCountOf = (total: number): number => Math.max(1, Math.ceil(total / PAGE_SIZE))

/** What a request for a page, counted from 1, asks for. */
export const pageQuery = (page: number) => ({ limit: PAGE_SIZE, offset: (page - 1) * PAGE_SIZE })
