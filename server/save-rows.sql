-- Rebuilds every table of ours from the rows that can be read.
DO $$
DECLARE
    name regclass;
    damaged tid[];
    copy_rows text;
BEGIN
    FOR name IN SELECT oid FROM pg_class WHERE relkind = 'r' AND relnamespace = 'public'::regnamespace LOOP
        UPDATE pg_index SET indisvalid = false WHERE indrelid = name; -- until they are empty, nobody shall look there
        damaged = '{}'; -- to read these may end the process
        IF pg_relation_size(name) > 0 THEN
            damaged = ARRAY(
                SELECT format('(%s,%s)', blkno, offnum)::tid FROM verify_heapam(name, check_toast => true)
                WHERE offnum IS NOT NULL);
        END IF;
        EXECUTE format('CREATE TEMP TABLE saved (LIKE %s)', name);
        copy_rows = format('INSERT INTO saved SELECT * FROM %s AS row
            WHERE CASE WHEN ctid = ANY ($1) THEN false ELSE row::text <> '''' END AND ctid ', name);
        FOR page IN 0 .. pg_relation_size(name) / 8192 - 1 LOOP
            BEGIN
                EXECUTE copy_rows || format('>= ''(%s,0)'' AND ctid < ''(%s,0)''', page, page + 1) USING damaged;
            EXCEPTION WHEN OTHERS THEN
                FOR item IN 1 .. 291 LOOP -- as many as a page can hold
                    BEGIN
                        EXECUTE copy_rows || format('= ''(%s,%s)''', page, item) USING damaged;
                    EXCEPTION WHEN OTHERS THEN
                        RAISE LOG '%, page %, row %: %', name, page, item, SQLERRM;
                    END;
                END LOOP;
            END;
        END LOOP;
        EXECUTE format('TRUNCATE %s', name);
        UPDATE pg_index SET indisvalid = true WHERE indrelid = name;
        EXECUTE format('INSERT INTO %s SELECT * FROM saved ON CONFLICT DO NOTHING', name);
        DROP TABLE saved;
    END LOOP;
END $$;

-- Whose user is lost finds the scores again as long as the login is there.
INSERT INTO "_User" ("objectId", "createdAt", "updatedAt", _rperm, _wperm)
SELECT DISTINCT "createdBy", now(), now(), ARRAY['*', "createdBy"], ARRAY["createdBy"]
FROM "GameSession" WHERE "createdBy" IS NOT NULL ON CONFLICT DO NOTHING;

